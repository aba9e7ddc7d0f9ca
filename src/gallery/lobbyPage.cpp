#include "gallery/GalleryPage.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/GameScreen.h"
#include "game/ui/ResizeUtils.h"
#include "testing/offlinePlayer.h"

namespace {

const GalleryPage lobby{"lobby", [](GallerySheet& sheet) {
    signInOffline();
    auto screen = make<GameScreen>();
    addAt(&sheet, screen, 0, 0);
    auto background = make<Image>(sheet.loadTexture("backgrounds/fair.png"));
    ResizeUtils::resizeBackground(background);
    background->centerPivot();
    background->setPosition(sheet.sheetWidth() / 2, layoutHelper()->stageHeight() / 2);
    screen->addChildAt(background, 1);
}, GalleryPage::Stage::game};

}
