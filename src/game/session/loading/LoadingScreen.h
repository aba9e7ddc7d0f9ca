// The loading screen: a star field, the logo, a progress bar and rotating hints.
#pragma once
#include "game/ui/IScreen.h"
#include "runtime/core/Tween.h"

class AssetQueue;
class Button;
class Image;
class NewProgressBar;
class PreloaderImage;
class Quad;
class StarsBackground;
class XButton;
class XTextField;

/// Fades in over the splash image, which Preloader has shown so far. A passive view: the startup sequence decides what
/// it shows.
class LoadingScreen : public IScreen {
public:
    /// The earliest uptime, in milliseconds, at which the game's logo replaces the splash image.
    static constexpr std::int64_t TIME_TO_SHOW_LOGO = 3000;
    // The progress bar's positions at some steps of loading, from 0 to 1
    static constexpr double SETTINGS_LOADED_POSITION = 0.1;
    static constexpr double ASSET_INDICES_LOADED_POSITION = 0.2;
    static constexpr double LOADING_ASSETS_POSITION = 0.4;
    /// If less than half of the assets have loaded this many milliseconds after hideFacebookLoginBlock() was called, a
    /// warning about the slow connection appears.
    static constexpr std::int64_t WARNING_SHOW_TIME = 60'000;

    LoadingScreen();
    ~LoadingScreen() override;

    /// Returns the assets that showContents() needs.
    static AssetList getAssetsForDisplay();
    bool isLoadingScreen() const override { return true; }

    /// Shows the stars and the logo, or during maintenance a black background. Can be called again after a restart.
    void showContents(bool forMaintenance = false);
    /// Fades in the progress bar and starts the hints. Has no effect before showContents().
    void showProgress();
    /// Shows the buttons that let the player connect to the social network or skip that.
    void showFacebookLoginBlock();
    void hideFacebookLoginBlock();
    bool showsFacebookLoginBlock() const { return showingFBLoginBlock_; }
    /// The progress bar's position, from 0 to 1. It never decreases.
    double preloaderPosition() const { return preloaderLoadedValue_; }
    void setPreloaderPosition(double position);
    /// Shows the progress of the queue that loads the remaining game assets.
    void watchAssetQueue(AssetQueue* queue);
    void showMaintenanceDialog();
    /// Hides the progress bar and the splash image after a loading error.
    void hideLoadingBar();

    /// Fades the screen out within `time` seconds. Only the first call has an effect.
    void tweenHide(const Callback<>& onComplete, double time = 0.5);
    bool hideComplete() const { return hideComplete_; }

    void resize() override;

protected:
    void stageChanged(bool shown) override;
    void childInserted(View* child) override;

private:
    /// Repeats a call of showContents() that came while the game was in the background.
    void showPendingContents();
    void createStarsBackground(int quantity, double starsVelocity = 0.4);
    void createLogo();
    void createButtons();
    void onFrame();
    void changeHint();
    void centreHint();
    void revealLogo();
    void swingLogo();
    void alignGlow();
    void fadePreloader(); // fades out the splash image
    void onQueueChange();
    void onCornerTouched(const Touch& touch);
    void onLater();
    void slideOut(View* button, double delay);
    void completeHiding();

    std::string tag_; // identifies this instance in the log
    Ref<PreloaderImage> preloaderFadeContainer_; // the splash image, until it has faded out
    Ref<View> dialogsLayer_;
    Ref<Quad> blackFillBackground_, leftTopTouchQuad_;
    Ref<StarsBackground> stars_;
    Ref<Image> mirvoLogoImage_, logoGlow_; // the game's logo and its glow
    Ref<NewProgressBar> progressBar_;
    Ref<XTextField> progressHintText_;
    Ref<Button> laterButton_;
    Ref<XButton> connectButton_;

    double preloaderLoadedValue_ = 0; // see preloaderPosition()
    Ref<AssetQueue> assetQueue_;
    Callback<> tweenHideComplete_;
    bool hideComplete_ = false;
    bool contentShown_ = false;
    bool progressShown_ = false;
    bool warningShown_ = false;
    bool needToShowFacebookLoginBlock_ = false; // requested before showContents()
    bool showingFBLoginBlock_ = false;
    bool maintenanceMode_ = false;
    bool waitsForLogo_ = false; // until TIME_TO_SHOW_LOGO
    bool swings_ = false; // the logo is moving up and down
    ClockId logoCall_ = 0; // starts that movement

    // Uptimes in milliseconds
    std::optional<std::int64_t> gameLoadTimeStart_; // of the last call of hideFacebookLoginBlock()
    std::int64_t startProgressShowTime_ = 0; // when hints began to appear; 0 while there are none
    std::int64_t lastChangeHintTime_ = 0;
    std::vector<std::string_view> hintsPool_; // hints not yet shown in this cycle

    // Quick taps in the top left corner send the log to the server.
    std::int64_t lastCornerTouch_ = 0;
    int cornerTouches_ = 0;
};
