// The full-screen dialog with the player's three quest cards. It replaces a card whenever QuestModel
// replaces a quest.
#pragma once
#include "game/ui/dialogs/IDialog.h"
#include "runtime/controls/Control.h"
#include "runtime/core/Clock.h"
#include "runtime/core/Resettable.h"

class Button;
class Quad;
class QuestBase;
class QuestCatsController;
class QuestRenderer3DContainer;
class QuestsTutorialView;
class XTextField;

/// Its coordinates are those of a 1280 x 720 area that is centred on the stage.
class QuestsScreen : public Control, public IDialog {
public:
    using Card = QuestRenderer3DContainer;

    /// The confetti of a quest that has just been completed.
    struct Confetti {
        int index; // the slot of the quest's card
        Ref<View> particleExplosion;
    };

    // Bubbling events from QuestRenderer that carry the card's slot. They ask the screen to draw that card,
    // or its confetti, above the other cards.
    static constexpr EventType<int> EVENT_RENDERER_TO_TOP{"EVENT_RENDERER_TO_TOP"};
    static constexpr EventType<Confetti> EVENT_COMPLETE_EXPLODE_TO_TOP{"EVENT_COMPLETE_EXPLODE_TO_TOP"};

    /// A flipped card turns back to its front after this time.
    static constexpr double AUTO_RETURN_RENDERERS_TO_FRONT_STATE_TIMEOUT = 6.3; // seconds
    /// Developer switch: taps on the cards step through random colours.
    static inline Resettable<bool> DEBUG_COLORIZE_QUESTS{false};

    /// The screen that is open or closing, or null.
    static QuestsScreen* current();

    QuestsScreen();
    ~QuestsScreen() override;

    void close() override;
    bool isClosing() const { return state_ == State::closing; }
    /// Whether expired quests may be removed now. Returns false while the screen is opening or closing, because it
    /// cannot animate their exit then.
    bool canRemoveExpiredQuests() const { return state_ == State::open; }
    /// Whether closing runs ShowReservedDrops, which shows the new rewards in the lobby. Set to false when a
    /// chest or reward dialog opens next.
    bool callShowReservedDropsOnClose = true;

    // Used by the card views and QuestCatsController

    /// Returns all cards in drawing order, including those that are leaving the screen.
    std::vector<Card*> cards() const;
    /// Returns the cards that are not leaving.
    std::vector<Card*> currentCards() const;
    /// The current card of a slot, or null.
    Card* cardByIndex(int index) const;
    /// The whole stage in the screen's coordinates.
    Rect stageArea() const;
    bool isTutorMode() const;
    QuestCatsController* cats() const { return cats_; }

    /// Moves a card to its slot or, with `startYPosition`, to the place above the stage from which it drops
    /// in. `tween` animates the move.
    void alignQuestContainer(Card* card, bool startYPosition, bool tween = false) const;
    /// Flips all cards except `excludeContainer` to their front.
    void questRenderersToFrontState(const Card* excludeContainer = nullptr) const;
    /// Hides the text which says that a tap on a card offers to skip its quest.
    void hideSkipHintLabel();
    /// Makes the decorative cats leave. With `hardHide`, walking cats leave faster.
    void hideFunCats(bool hardHide = false);

protected:
    void initialize() override;
    void draw() override;

private:
    enum class State { built, open, closing };

    void addSkipHintLabel();
    void addCloseButton();
    void createChildren();
    void resize();
    double startY() const;
    void tweenAppear();
    void startTutorial();
    void onBackdropTouch(const Touch& touch);
    void raiseCard(int index);
    void liftConfetti(const Confetti& confetti);
    void tweenHide();
    void removeDialog();

    void onQuestsChanged();
    double playExit(Card* card);
    Card* createQuestView(int index);
    void createAndShowNewQuestView(int index, double delay);
    void tweenDropDownDisappearQuestView(Card* card, double delay);

    State state_ = State::built;
    bool storedIsFirstStart_ = false; // QuestModel::isFirstStart() when the screen opened
    bool needsTutorial_ = false;
    ClockId refreshQuestsDelayCallId_ = 0;
    Rect laidOutFor_; // the stage area at the last layout

    Ref<Quad> fadeQuad_;
    Ref<View> rewardsContainer_; // the card layer
    Ref<Button> closeButton_;
    Ref<XTextField> bottomLabel_; // the text that hideSkipHintLabel() removes
    Ref<View> debugCatArea_; // in debug mode, a tap on it shows the next decorative cat
    Weak<QuestsTutorialView> tutorial_;
    Ref<QuestCatsController> cats_;
};
