// The splash screen, shown while the rest of the program loads.
#pragma once
#include "runtime/display/Image.h"

class PreloaderImage;

/// Shows the splash image, then loads the fonts and creates Main, which starts the game. Sits above the game and uses
/// screen pixels. A hidden tap gesture reveals the startup progress as a row of small coloured marks at the bottom
/// edge.
class Preloader : public View {
public:
    // Colors of the startup stages, in the order they occur on mobile devices
    static constexpr Color STATUS_MAIN_ON_STAGE = 0x606060; // the Main view has been added to the stage
    static constexpr Color STATUS_GAME_INIT = 0xc0c0c0;
    static constexpr Color STATUS_GAME_ON_STAGE = 0xffffff;
    static constexpr Color STATUS_LOADING_ASSETS_COMPLETE = 0x00c300; // assets of the loading screen
    static constexpr Color STATUS_SETTINGS_COMPLETE = 0xf2ff00;
    static constexpr Color STATUS_ASSET_INDICES_COMPLETE = 0x00d9ff;
    static constexpr Color STATUS_MAINTENANCE_IF_NEEDED = 0xc40000; // the check for maintenance begins
    static constexpr Color STATUS_CONNECTED_TO_SERVER = 0xff7e28;

    /// `pack` is the folder of the content bundled with the program.
    /// `onStartFailed` gets the reason if loading the fonts or creating Main fails. Without it, the failure is an
    /// uncaught error.
    explicit Preloader(std::string pack, Callback<const std::string&> onStartFailed = {});
    ~Preloader() override;

    /// Visible until the loading screen, which shows the same image, takes over.
    View* backgroundContainer() const;
    const Image* backgroundBitmap() const;

    /// Adds a mark to the row. `height` is in pixels: normally 1, but 3 for a stage that is reported after the startup
    /// sequence (LoadGame) was stopped.
    static void showStatusPixels(Color color, int height = 1);
    static void removeStatusPixels();
    /// Repositions the status marks and brings them to the front.
    static void refreshStatusPixels();

protected:
    void stageChanged(bool shown) override;

private:
    void onFrame();
    bool isPackageLoaded() const;
    void showBackground();
    void sizeBackground();

    std::string pack_;
    Callback<const std::string&> onStartFailed_;
    Ref<PreloaderImage> background_;
    int frames_ = 0;
    bool pageReady_ = false; // the web page that the game runs in has answered
};
