// Decides when and where a decorative cat appears on the quests screen. Hides the cats when the player taps a
// cat or a quest card, or when a quest card changes.
#pragma once
#include "game/features/quests/QuestCat.h"
#include "runtime/core/Timers.h"

class QuestRenderer3DContainer;
class QuestsScreen;

class QuestCatsController : public Object {
public:
    /// Starts the timer. Walking cats go into `walkLayer`, which lies behind the cards.
    QuestCatsController(QuestsScreen* screen, View* walkLayer, View* cardLayer);

    /// Does nothing for an empty card, while any card is animating or flipped, or during the tutorial.
    void showCat(int rendererIndex, QuestCat::Kind catType, bool invert = false);
    /// Also restarts the pause before the next cat.
    void hideFunCats(bool hardHide = false);
    /// Stops the timer; the cats that are not on a card fly up to `y`.
    void close(double y);
    /// Stops the timer and shows the next cat of a fixed cycle.
    void debugShowCatCycle();

private:
    using Card = QuestRenderer3DContainer;

    struct Entry {
        int slot;
        QuestCat::Kind kind;
        bool mirrored;
    };

    void onTick();
    bool isPauseOver() const;
    void playNextCatAnimation();
    void fillAnimationParamsList();
    Ref<QuestCat> createCat(QuestCat::Kind kind);
    void onCatTouched();
    std::vector<QuestCat*> catsOffCards() const;

    // These return the seconds until the cat is gone.
    double showWalkCat(Card* target, bool mirrored);
    double showCatFace(Card* target, bool mirrored);
    double showCatPopup(Card* target, bool mirrored);
    double showNeighbourCat(Card* target, QuestCat::Kind kind, bool mirrored);

    Weak<QuestsScreen> screen_;
    Weak<View> walkLayer_, cardLayer_;
    TimerId catAnimationsTimer_ = 0;
    bool initCatAnimationShowed_ = false;
    std::vector<Entry> animationsParamsList_; // a shuffle bag
    std::int64_t nextCatTime_ = 0; // uptime
    std::size_t debugShowCatCycleIndex_ = 0;
};
