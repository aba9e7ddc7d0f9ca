#include "gallery/GalleryPage.h"
#include "game/session/loading/LoadingScreen.h"
#include "runtime/core/Clock.h"

namespace {

constexpr auto GAME = GalleryPage::Stage::game;

/// Calls `prepare` once the screen is on the stage.
void show(GallerySheet& sheet, void (*prepare)(LoadingScreen& screen))
{
    LoadingScreen* screen = sheet.addChild(make<LoadingScreen>());
    animationClock.delayedCall(0, {screen, [screen, prepare] {
        screen->showContents();
        prepare(*screen);
    }});
}

const GalleryPage progress{"loading", [](GallerySheet& sheet) {
    show(sheet, [](LoadingScreen& screen) {
        screen.showProgress();
        screen.setPreloaderPosition(0.6);
    });
}, GAME};

const GalleryPage logIn{"loading, log-in", [](GallerySheet& sheet) {
    show(sheet, [](LoadingScreen& screen) { screen.showFacebookLoginBlock(); });
}, GAME};

}
