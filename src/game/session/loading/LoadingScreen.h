// What the player sees until the game is there: stars, the game's name, how far it has come, and what it is busy with.
#pragma once
#include "game/ui/IScreen.h"
#include "runtime/core/Tween.h"

class AssetQueue;
class Button;
class Image;
class NewProgressBar;
class PreloaderPicture;
class Quad;
class StarsBackground;
class XButton;
class XTextField;

/// It takes over from the preloader's picture, which it lets fade. The start tells it what to show; it decides nothing.
class LoadingScreen : public IScreen {
public:
    /// Milliseconds of the process, until which the first picture stays
    static constexpr std::int64_t TIME_TO_SHOW_LOGO = 3000;
    // How far the bar has come when a step has ended
    static constexpr double SETTINGS_LOADED_POSITION = 0.1;
    static constexpr double ASSET_INDICES_LOADED_POSITION = 0.2;
    static constexpr double LOADING_ASSETS_POSITION = 0.4;
    /// Milliseconds until a player hears that his connection is slow
    static constexpr std::int64_t WARNING_SHOW_TIME = 60'000;

    LoadingScreen();
    ~LoadingScreen() override;

    /// What showContents() needs.
    static AssetList getAssetsForDisplay();
    bool isLoadingScreen() const override { return true; }

    /// Again after a new start. During maintenance all is black.
    void showContents(bool forMaintenance = false);
    void showProgress();
    void showFacebookLoginBlock();
    void hideFacebookLoginBlock();
    bool showsFacebookLoginBlock() const { return showingFBLoginBlock_; }
    /// 0 to 1; it never goes back.
    double preloaderPosition() const { return preloaderLoadedValue_; }
    void setPreloaderPosition(double position);
    /// What the game itself still needs.
    void watchAssetQueue(AssetQueue* queue);
    void showMaintenanceDialog();
    /// Something cannot be loaded.
    void hideLoadingBar();

    /// Only the first call counts.
    void tweenHide(const Callback<>& onComplete, double time = 0.5);
    bool hideComplete() const { return hideComplete_; }

    void resize() override;

protected:
    void stageChanged(bool shown) override;
    void childInserted(View* child) override;

private:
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
    void fadePreloader();
    void onQueueChange();
    void onCornerTouched(const Touch& touch);
    void onLater();
    void slideOut(View* button, double delay);
    void completeHiding();

    std::string tag_;
    Ref<PreloaderPicture> preloaderFadeContainer_;
    Ref<View> dialogsLayer_;
    Ref<Quad> blackFillBackground_, leftTopTouchQuad_;
    Ref<StarsBackground> stars_;
    Ref<Image> mirvoLogoImage_, logoGlow_;
    Ref<NewProgressBar> progressBar_;
    Ref<XTextField> progressHintText_;
    Ref<Button> laterButton_;
    Ref<XButton> connectButton_;

    double preloaderLoadedValue_ = 0;
    Ref<AssetQueue> assetQueue_;
    Callback<> tweenHideComplete_;
    bool hideComplete_ = false;
    bool contentShown_ = false;
    bool progressShown_ = false;
    bool warningShown_ = false;
    bool needToShowFacebookLoginBlock_ = false;
    bool showingFBLoginBlock_ = false;
    bool maintenanceMode_ = false;
    bool waitsForLogo_ = false;
    bool swings_ = false;
    ClockId logoCall_ = 0;

    // Milliseconds of the process
    std::optional<std::int64_t> gameLoadTimeStart_; // since the player has gone on from the log-in
    std::int64_t startProgressShowTime_ = 0; // 0: the hints rest
    std::int64_t lastChangeHintTime_ = 0;
    std::vector<std::string_view> hintsPool_; // still to be shown in this round

    std::int64_t lastCornerTouch_ = 0;
    int cornerTouches_ = 0;
};
