// Shows decorative cats on the quests screen, one at a time with pauses in between. They leave when the
// player taps a cat or a quest card, or when a quest card changes.
#pragma once
#include "game/features/quests/QuestCat.h"
#include "runtime/core/Timers.h"

class QuestRenderer3DContainer;
class QuestsScreen;

class QuestCatsController : public Object {
public:
    /// Starts the timer that shows the cats. `cardLayer` contains the quest cards. Walking cats are added to
    /// `walkLayer`, which is behind the cards, and all others to `cardLayer` or to a card.
    QuestCatsController(QuestsScreen* screen, View* walkLayer, View* cardLayer);

    /// Shows a cat at the card in slot `rendererIndex` (0 to 2, from the left). `invert` mirrors the cat, and
    /// turns a popup cat upside down. Does nothing for a card without a quest, while any card is animating or flipped,
    /// or during the tutorial.
    void showCat(int rendererIndex, QuestCat::Kind catType, bool invert = false);
    /// Makes all cats leave and restarts the pause before the next one. With `hardHide`, walking cats leave even
    /// faster.
    void hideFunCats(bool hardHide = false);
    /// Called when the screen closes. Stops the timer. Cats that are not on a card move to the vertical position `y`,
    /// above the screen, and disappear.
    void close(double y);
    /// Stops the timer and shows the next cat of a fixed cycle.
    void debugShowCatCycle();

private:
    using Card = QuestRenderer3DContainer;

    /// The arguments of a showCat() call.
    struct Entry {
        int rendererIndex;
        QuestCat::Kind catType;
        bool invert;
    };

    void onTick();
    bool isPauseOver() const;
    void playNextCatAnimation();
    void fillAnimationParamsList();
    Ref<QuestCat> createCat(QuestCat::Kind kind);
    void onCatTouched();
    std::vector<QuestCat*> catsOffCards() const;

    // These return the seconds until the cat is gone.
    double showWalkCat(Card* target, bool invert);
    double showCatFace(Card* target, bool invert);
    double showCatPopup(Card* target, bool invert);
    /// Shows a cat on a neighbouring card that reaches for `target` or points at it.
    double showNeighbourCat(Card* target, QuestCat::Kind catType, bool invert);

    Weak<QuestsScreen> screen_;
    Weak<View> walkLayer_, cardLayer_;
    TimerId catAnimationsTimer_ = 0;
    bool initCatAnimationShowed_ = false; // whether the first cat, always a walking one, was shown
    std::vector<Entry> animationsParamsList_; // drawn at random without repeats, then refilled
    std::int64_t nextCatTime_ = 0; // by uptime()
    std::size_t debugShowCatCycleIndex_ = 0;
};
