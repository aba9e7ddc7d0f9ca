// What the player sees from his sign-in to the next reload: the lobby, the round, and its results.
#pragma once
#include "game/features/round/GameScreenController.h"
#include "game/ui/IScreen.h"

enum class LobbyState;
class BackgroundAsset;
class CommandBase;
class GameUI;
class Image;
class ImageAsset;
class LobbyUI;
class ParticleSystem;
class Quad;
class ResultsUI;
class SideMenuContainer;
struct RoundResults;

/// Its layers, from the bottom: the background, the lobby, the round, the results, dialogs, the side menu, the front
/// layer, snow. Whatever is added comes to lie below the dialogs.
class GameScreen : public IScreen {
public:
    enum class State {
        /// In the lobby, where the player may hold cards and wait for a round.
        STATE_PRE_GAME,
        /// A round is shown, and its results after it, until the lobby is back.
        STATE_IN_GAME,
    };
    using enum State;

    GameScreen();
    ~GameScreen() override;

    /// What a first session cannot do without.
    static AssetList getFirstSessionPreload();
    /// What every session uses, but for the sounds.
    static AssetList getStaticAssets();
    AssetList requiredAssets() override;
    /// After a first session has begun with less.
    void finishLoadingAllAssets();

    State state() const { return state_; }
    void setState(State state) { state_ = state; }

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
    /// 0 is none.
    double backgroundBlur() const;
    void setBackgroundBlur(double blur);
    /// Of an event that is on; none on other days.
    ImageAsset* logoImageAsset() const { return logoImageAsset_; }

    // It snows while there is an event that wants it, unless the player has switched it off.

    void checkAndShowSnow();
    void showSnow();
    void toggleSnow();
    bool hasSnow() const { return snow_; }

    // Without a lobby the bars are new ones that nobody sees, and so show nothing of a round's earnings.
    Ref<ScoreBar> scoreBar() override;
    Ref<XpBar> xpBar() override;
    Ref<CashBar> cashBar() override;
    Ref<EnergyBar> energyBar() override;

    void resize() override;

    // For developers

    /// A round without the server, in which so many balls have been called.
    void debugShowGame(bool showReadyGo = false, std::uint32_t cardsCount = 1, std::uint32_t ballsCount = 0);
    /// Results of a round that nobody has played.
    void debugShowResults(bool win = true);
    void debugReCreateLobbyUI();
    /// A line over everything, with the time of day.
    static void debugShowTextField(const std::string& text, bool incrementText = false);

protected:
    void stageChanged(bool shown) override;
    void childInserted(View* child) override;

private:
    void enterStage();
    void leaveStage();
    void loadSounds();

    void createLobbyUI(bool fromRoundOver = false, std::optional<LobbyState> startState = {});
    void onLobbyUIHidden();
    void removeLobbyUI();
    void resetRoundCounters();
    static void tellRoundStart();
    void openResults(const RoundResults& results);
    void afterResultsShown();
    void showTournamentEnd();
    static void skipTournamentEnd();
    void removeGameResults();

    State state_ = STATE_PRE_GAME;
    Ref<GameScreenController> controller_;
    Ref<Quad> backQuad_, whiteoutQuad_;
    Ref<BackgroundAsset> backgroundAsset_;
    Ref<ImageAsset> logoImageAsset_;
    Ref<Image> background_;
    Ref<LobbyUI> lobbyUI_;
    Ref<GameUI> gameUI_;
    Ref<ResultsUI> resultsUI_;
    Ref<View> dialogsLayer_;
    Ref<SideMenuContainer> sideMenuContainer_;
    Ref<View> frontLayer_;
    Ref<ParticleSystem> snow_;
    Ref<CommandBase> loadingSounds_;
};
