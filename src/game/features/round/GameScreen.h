// The main screen from sign-in until the next reload. It hosts the lobby, the round and the results.
#pragma once
#include "game/features/round/GameScreenController.h"
#include "game/models/skinning/SkinAsset.h"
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

/// Layers from bottom to top: background, lobby, round, results, dialogs, side menu, front layer, snow. New children
/// are inserted below the dialogs.
class GameScreen : public IScreen {
public:
    enum class State {
        /// In the lobby, where the player may hold cards and wait for a round.
        STATE_PRE_GAME,
        /// A round or its results are shown.
        STATE_IN_GAME,
    };
    using enum State;

    GameScreen();
    ~GameScreen() override;

    /// Null during start-up and reloads.
    static GameScreen* current();
    /// Returns true while a round or its results are shown.
    static bool isInRound();

    /// Returns the minimal assets for a player's first session.
    static AssetList getFirstSessionPreload();
    /// Returns the assets that every session uses, except sounds.
    static AssetList getStaticAssets();
    AssetList requiredAssets() override;
    /// Loads the remaining assets after a first session has started with the minimal set.
    void finishLoadingAllAssets();

    State state() const { return state_; }
    /// Only sets the value, for tests. To change what is shown, call a function from "Navigation" below.
    void setState(State state) { state_ = state; }

    GameScreenController* controller() const { return controller_; }
    /// Null while a round or its results are shown.
    LobbyUI* lobbyUI() const { return lobbyUI_; }
    /// Exists once the screen is on the stage; visible only during rounds.
    GameUI* gameUI() const { return gameUI_; }
    /// Null unless the results are shown.
    ResultsUI* resultsUI() const { return resultsUI_; }
    SideMenuContainer* sideMenuContainer() const { return sideMenuContainer_; }
    /// The parent of all dialogs. Null until the screen is on the stage and has created its first lobby.
    View* dialogsLayer() const { return dialogsLayer_; }
    /// The layer above the dialogs, for effects that fly across the screen.
    View* frontLayer() const { return frontLayer_; }

    // Navigation

    /// Enters the round. `showReadyGo` plays the "ready, go" intro of a round that is just starting.
    void showGame(bool showReadyGo = false);
    /// Disables the cards and the power-up meter when the round ends. RoundOverCommand calls showRoundResults() later.
    void roundOverHandle();
    void showRoundResults(const RoundResults& results);
    /// Hides the round's cards and controls.
    void hideGameUI();
    /// Returns to the lobby and offers cards for the next round or, if the player already has cards, waits
    /// for it. `fromRoundOver` means that a round has just ended.
    void showBuyCardsState(bool fromRoundOver = false);
    /// Makes the open lobby show that the player has cards and waits for the round. Does nothing without a lobby.
    void goWaitForRound();
    /// Leaves a round before it ends.
    void backToLobby();
    /// Goes from the card purchase back to the lobby's start page.
    void backToSplash();

    void showSideMenu();
    void closeSideMenu();
    bool hasSideMenu() const;

    /// Plays one of the ResizeUtils shake types. The default is a plain vertical shake.
    void shakeBackground(std::string_view shakeType = {});
    /// The blur radius of the background image; 0 means no blur.
    double backgroundBlur() const;
    void setBackgroundBlur(double blur);
    /// The image that the settings file can add beside the lobby's logo, such as for a holiday. Null if there is none.
    ImageAsset* logoImageAsset() const { return logoImageAsset_; }

    // Snow falls if the settings file enables it and the player has not switched it off in the side menu.

    /// Shows the snow if the settings file and the player allow it.
    void checkAndShowSnow();
    /// Shows the snow without checking that first.
    void showSnow();
    /// Removes the snow if it is falling; otherwise shows it. Does not change the player's choice in the side menu.
    void toggleSnow();
    bool hasSnow() const { return snow_; }

    // The resource bars of the lobby. Without a lobby these return new bars that are not on the stage. The lobby has no
    // score bar, so scoreBar() always returns a new one.
    Ref<ScoreBar> scoreBar() override;
    Ref<XpBar> xpBar() override;
    Ref<CashBar> cashBar() override;
    Ref<EnergyBar> energyBar() override;

    void resize() override;

    // Debugging

    /// Shows an offline round in which `ballsCount` balls have been called.
    void debugShowGame(bool showReadyGo = false, std::uint32_t cardsCount = 1, std::uint32_t ballsCount = 0);
    /// Shows generated results.
    void debugShowResults(bool win = true);
    void debugReCreateLobbyUI();
    /// Writes a timestamped line to the debug overlay. `incrementText` keeps the earlier lines.
    static void debugShowTextField(const std::string& text, bool incrementText = false);

protected:
    void stageChanged(bool shown) override;
    void childInserted(View* child) override;

private:
    void enterStage();
    void showBackground();
    void leaveStage();
    void loadSounds();

    void createLobbyUI(bool fromRoundOver = false, std::optional<LobbyState> startState = {});
    void onLobbyReady();
    void onLobbyUIHidden();
    void removeLobbyUI();
    void resetRoundCounters();
    static void trackRoundStart();
    void openResults(const RoundResults& results);
    void afterResultsShown();
    void showTournamentEnd();
    void applyDeferredTournamentChange();
    static void skipTournamentEnd();
    void removeGameResults();

    State state_ = STATE_PRE_GAME;
    Ref<GameScreenController> controller_;
    Ref<Quad> backQuad_; // black, behind everything
    Ref<Quad> whiteoutQuad_; // in front of everything; fades out when the screen opens
    Ref<SkinAsset<BackgroundAsset>> backgroundAsset_;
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
