// The lobby: what the player sees between rounds. From here he goes everywhere, and buys his cards.
#pragma once
#include "runtime/controls/Control.h"

class BuyCardsView;
class CashBar;
class CashBonusProgress;
class ChestsView;
class ConnectionProblemIndicator;
class EnergyBar;
class GameScreen;
class InboxNotifyLetter;
class LobbyCollectionButton;
class LobbyItemDropsController;
class LobbyLogo;
class LobbyMenuButton;
class LobbyOfferBadge;
class LobbyStoreButton;
class QuestBadgeView;
class XButton;
class XpBar;

enum class LobbyState {
    /// The game screen has just come.
    STATE_FIRST_START,
    /// All is in its place at once.
    STATE_INIT,
    STATE_LOBBY,
    STATE_BUY_CARDS,
    STATE_WAIT_FOR_ROUND,
    /// It leaves the screen to the round.
    STATE_TO_GAME,
    /// The game screen has just come, and the player has cards for the next round.
    STATE_AFTER_LOAD_TO_WAIT_FOR_ROUND,
};

class LobbyUI : public Control {
public:
    using State = LobbyState;
    using enum LobbyState;

    /// All of the lobby has flown in after the game was loaded.
    static constexpr EventType<> EVENT_FIRST_START_COMPLETE{"firstStartComplete"};

    /// The callback comes when it has left the screen to the round, and takes it away.
    LobbyUI(GameScreen* gameScreen, State startState, Callback<> hideCallback);
    ~LobbyUI() override;

    State state() const { return state_; }
    void setState(State state);

    XpBar* xpBar() const { return xpBar_; }
    CashBar* cashBar() const { return cashBar_; }
    EnergyBar* energyBar() const { return energyBar_; }
    BuyCardsView* buyCardsView() const { return buyCardsView_; }
    LobbyCollectionButton* collectionsButton() const { return collectionsButton_; }
    ConnectionProblemIndicator* connectionProblemIndicator() const { return connectionProblemIndicator_; }
    ChestsView* chestsView() const { return chestsView_; }
    LobbyItemDropsController* lobbyItemDropsController() const { return lobbyItemDropsController_; }
    /// Null if the player was below the level for quests when the lobby was built.
    QuestBadgeView* questsBadge() const { return questsBadge_; }
    GameScreen* gameScreen() const { return gameScreen_; }

    /// At which the button of the collections rests.
    double collectionsButtonY() const;
    /// -1 counts the new cards that have arrived there.
    void refreshCollectionsButtonNewCount(int count = -1);
    void highlightPlayerName(Color color);

protected:
    void initialize() override;
    void draw() override;

private:
    void addButtons();
    void listen();
    void setViewsVisible(bool visible);

    // Where everything is
    void resize();
    void placeMiddle();
    void placeEdges();
    std::array<View*, 5> edgeViews() const;
    Point restingPlace(const View* edgeView) const;
    double menuButtonX() const;
    double logoY() const;
    double cashBonusY() const;
    double cashBonusHiddenY() const;
    double logoHiddenY() const;
    double storeButtonHiddenY() const;

    // From one state to another
    void drawState();
    void appear();
    void flyIntoLobby();
    void flyInFromGame();
    void enterLobby();
    void enterBuyCards();
    void enterWaitForRound();
    void leaveToGame();
    void showLogo();
    void showStoreButton();
    void hideStoreButton(double seconds);
    void flyIn(double seconds, Ease curve, double delay);
    void slideInMenuButton(double delay, Ease curve);
    void nudge();

    // What the player finds
    void showTutorBlockedUIHint();
    void openProfile();
    void openCollections();
    void openLeaderboard();
    void openStore(int mode);
    void onStoreButton();
    bool hasFreeStoreChest() const;
    void onOffersUpdate();
    void refreshStoreButtonBadge();
    void refreshMenuButtonNewCount();
    void addQuestsBadge();
    void placeQuestsBadge();
    void refreshQuestsBadge();
    void onDialogRemoved(const Ref<View>& dialog);
    void commitShowInboxNotify();
    void hideInboxNotify(bool forGood);
    void onOrientationChanged();

    State state_;
    bool skipResize_ = false; // the state that was entered has laid everything out
    ClockId settling_ = 0;
    Weak<GameScreen> gameScreen_;
    Callback<> hideCallback_;

    Ref<XpBar> xpBar_;
    Ref<LobbyMenuButton> menuButton_;
    Ref<CashBar> cashBar_;
    Ref<EnergyBar> energyBar_;
    Ref<BuyCardsView> buyCardsView_;
    Ref<ChestsView> chestsView_;
    Ref<LobbyCollectionButton> collectionsButton_;
    Ref<XButton> tourneyButton_;
    Ref<ConnectionProblemIndicator> connectionProblemIndicator_;
    Ref<LobbyItemDropsController> lobbyItemDropsController_;
    Ref<LobbyOfferBadge> offerBadge_;
    // Once they were needed
    Ref<LobbyLogo> logo_;
    Ref<CashBonusProgress> cashBonusProgress_;
    Ref<LobbyStoreButton> storeButton_;
    Ref<InboxNotifyLetter> inboxNotifyView_;
    Ref<QuestBadgeView> questsBadge_;

    double storeButtonFinishY_ = 0, storeButtonWidth_ = 0;
    std::optional<std::int64_t> lastTimeStoreButtonTriggered_; // of the process
};
