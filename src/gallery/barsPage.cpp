#include "gallery/FairShelf.h"
#include "gallery/GalleryPage.h"
#include "gallery/galleryPlayer.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/lobby/CashBonusProgress.h"
#include "game/features/results/XPAnimatedProgressBar.h"
#include "game/models/PeriodicBonusManager.h"
#include "game/models/Player.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/bars/CashBar.h"
#include "game/ui/bars/CoinsBar.h"
#include "game/ui/bars/EnergyBar.h"
#include "game/ui/bars/Scale9ProgressBar.h"
#include "game/ui/bars/ScoreBar.h"
#include "game/ui/bars/XpBar.h"
#include "runtime/core/Clock.h"

namespace {

/// Places the bars as in the lobby.
void showLobbyBars(GallerySheet& sheet)
{
    const double scale = layoutHelper()->newBarScale(), right = sheet.sheetWidth();
    const auto add = [&](Ref<View> bar, double x) {
        bar->setScale(scale);
        addAt(&sheet, std::move(bar), x, 18 * scale);
    };
    add(make<XpBar>(), 24 * scale);
    add(make<CashBar>(), right - 500 * scale);
    add(make<EnergyBar>(), right - 240 * scale);
}

/// Changes the player's balances every three seconds.
class BalanceChanger : public View {
public:
    BalanceChanger() { animationClock.delayedCall(3, {this, &BalanceChanger::changeBalances}); }

private:
    void changeBalances()
    {
        constexpr std::array changes{250, -120, 40, -12400, 4000, 8230};
        Player::current()->updateCashCount(changes[changes_ % changes.size()], "gallery");
        gameManager()->powerupModel()->addPowerup(Powerup::DAUB, changes_ % 2 ? -8 : 8, "gallery");
        ++changes_;
        animationClock.delayedCall(3, {this, &BalanceChanger::changeBalances});
    }

    std::size_t changes_ = 0;
};

void showProgress(FairShelf& shelf)
{
    const Texture glass = commonTexture("quests/progress_glass");
    const Texture fill = commonTexture("quests/progress_fill");
    const Rect fillGrid = ResizeUtils::getScaledRect(18, 0, 2, 0);
    const double width = 220 * pxScale(), gap = 4 * pxScale();
    for (const auto& [value, color] :
        {std::pair(0.0, 0x48c64d), {0.04, 0x48c64d}, {0.35, 0x32a6f9}, {1.0, 0xffb61f}}) {
        auto bar = make<Scale9ProgressBar>(
            glass, ResizeUtils::getScaledRect(22, 0, 2, 0), fill, fillGrid, width, gap, gap, gap, true);
        bar->setBackgroundImage(fill, fillGrid, width - 2 * gap, Color(color), 0.3);
        bar->setProperties(Color(color));
        bar->setLabel(XTextFieldStyle::getWalrus(22).setStroke(0.6));
        bar->setLabelText(std::to_string(int(value * 100)) + "/100");
        bar->setValue(value);
        shelf.add(std::move(bar));
    }
}

const GalleryPage page{"bars", [](GallerySheet& sheet) {
    galleryPlayer();
    FairShelf shelf(sheet, 130);
    showLobbyBars(sheet);
    sheet.addChild(make<BalanceChanger>());

    shelf.startRow(140);
    shelf.add(make<CoinsBar>(true), "profile");
    shelf.add(make<ScoreBar>(), "tournament");
    shelf.add(make<CashBonusProgress>(), "cash bonus");
    shelf.startRow(70);
    showProgress(shelf);
    shelf.startRow(130);
    auto results = shelf.add(make<XPAnimatedProgressBar>(), "after a round");
    results->setValues(0.4, 27, 350);
    results->animateValues(0.8, 0.2);
}, GalleryPage::Stage::game};

}
