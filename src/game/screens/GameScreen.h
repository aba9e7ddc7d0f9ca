// What the player sees from his sign-in to the next reload: the lobby, the round, and its results.
#pragma once
#include "game/screens/IScreen.h"
#include "game/screens/gameScreenClasses/GameScreenController.h"

class BackgroundAsset;
class GameUI;
class Image;
class LobbyUI;
class Quad;
class ResultsUI;
class SideMenuContainer;
struct RoundResults;

/// Its layers, from the bottom: the background, the lobby, the round, the results, dialogs, the side menu, the front
/// layer. Whatever is added comes to lie below the dialogs.
class GameScreen : public IScreen {
public:
    /// In the lobby, where the player may hold cards and wait for a round.
    static constexpr std::string_view STATE_PRE_GAME = "statePreGame";
    /// A round is shown, and its results after it, until the lobby is back.
    static constexpr std::string_view STATE_IN_GAME = "stateInGame";

    GameScreen();
    ~GameScreen() override;

    /// What a first session cannot do without.
    static AssetList getFirstSessionPreload();
    /// What every session uses.
    static AssetList getStaticAssets();
    AssetList requiredAssets() override;
    /// After a first session has begun with less.
    void finishLoadingAllAssets();

    std::string_view state() const { return state_; }
    void setState(std::string_view state) { state_ = state; }

    GameScreenController* controller() const { return controller_; }
    /// None while a round is played.
    LobbyUI* lobbyUI() const { return lobbyUI_; }
    /// There from the first moment on the stage; shown in rounds only.
    GameUI* gameUI() const { return gameUI_; }
    /// None but between a round and the lobby.
    ResultsUI* resultsUI() const { return resultsUI_; }
    SideMenuContainer* sideMenuContainer() const { return sideMenuContainer_; }
    /// Where dialogs open. It comes after the first lobby.
    View* dialogsLayer() const { return dialogsLayer_; }
    /// Above everything else, dialogs too: for what flies across the screen.
    View* frontLayer() const { return frontLayer_; }

    // Where the player is taken

    /// Into the round that is running, or that begins with a call of "ready, go".
    void showGame(bool showReadyGo = false);
    /// The round is over. Its results come a little later.
    void roundOverHandle();
    void showRoundResults(const RoundResults& results);
    void hideGameUI();
    /// To buy cards, or to wait for the round for which he has some already.
    void showBuyCardsState(bool fromRoundOver = false);
    void goWaitForRound();
    /// He leaves a round before its end.
    void backToLobby();
    /// He leaves the cards' shop.
    void backToSplash();

    void showSideMenu();
    void closeSideMenu();
    bool hasSideMenu() const;

    /// One of ResizeUtils' shakes; the plain one up and down unless it is named.
    void shakeBackground(std::string_view shakeType = {});

    // Without a lobby the bars are new ones that nobody sees, and so show nothing of a round's earnings.
    Ref<ScoreBar> scoreBar() override;
    Ref<XpBar> xpBar() override;
    Ref<CashBar> cashBar() override;
    Ref<EnergyBar> energyBar() override;

    void resize() override;

protected:
    void stageChanged(bool shown) override;
    void childInserted(View* child) override;

private:
    void createLobbyUI(bool fromRoundOver = false, std::string_view startState = {});
    void removeLobbyUI();
    void afterResultsShown();
    void removeGameResults();

    std::string_view state_ = STATE_PRE_GAME;
    Ref<GameScreenController> controller_;
    Ref<Quad> backQuad_;
    Ref<BackgroundAsset> backgroundAsset_;
    Ref<Image> background_;
    Ref<LobbyUI> lobbyUI_;
    Ref<GameUI> gameUI_;
    Ref<ResultsUI> resultsUI_;
    Ref<View> dialogsLayer_;
    Ref<SideMenuContainer> sideMenuContainer_;
    Ref<View> frontLayer_;
};
