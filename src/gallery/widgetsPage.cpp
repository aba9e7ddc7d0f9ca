#include "gallery/FairShelf.h"
#include "gallery/GalleryPage.h"
#include "gallery/galleryPlayer.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/rewards/CardsIconView.h"
#include "game/features/rewards/ItemViewHelper.h"
#include "game/features/rewards/PlayerValueView.h"
#include "game/models/economy/CommodityItem.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/bars/PlayerResourceBarView.h"
#include "game/ui/widgets/AlertSignView.h"
#include "game/ui/widgets/CardSelectorView.h"
#include "game/ui/widgets/ClockTimerView.h"
#include "runtime/core/Clock.h"

#include <numbers>

namespace {

void showBadges(FairShelf& shelf)
{
    for (const char* text : {"1", "2", "3", "4", "5", "6", "7", "8", "!", "12", "100", "1200"})
        shelf.add(make<AlertSignView>(text));
}

void showBalances(FairShelf& shelf)
{
    for (const auto& [type, from, to] : {std::tuple(0, 1200, 5200), {3, 80, 120}, {8, 300, 160}}) {
        auto* plate =
            shelf.add(make<PlayerResourceBarView>(type), "", ResizeUtils::getScaledRect(-36, -36, 220, 72));
        plate->setValue(from);
        plate->show(0);
        plate->animate(to, {}, 1);
    }
    for (const auto& [icon, value, gain] :
        {std::tuple("bars/medium/cash", 250, 50), {"bars/medium/energy", 12, 3}}) {
        auto* plate =
            shelf.add(make<PlayerValueView>(icon, 0), "", ResizeUtils::getScaledRect(-50, -50, 240, 100));
        plate->show(value, 0);
        plate->showExtraValue(value + gain, gain, 1.5, true);
    }
}

void showClocks(FairShelf& shelf)
{
    for (const int time : {10140, 3599, 600}) {
        auto slot = make<Image>(commonTexture("controls/chest/chest_timer_bg"));
        auto* clock =
            addAt(slot, make<ClockTimerView>(115, std::numbers::pi / 4, 0), 16 * pxScale(), 23 * pxScale());
        clock->setTime(time);
        clock->show(0);
        shelf.add(slot);
    }
    auto selected = make<View>();
    selected->addChild(make<CardsIconView>(CardsIconView::ONE_CARD, CardsIconView::COLOR_BLUE));
    auto marks = selected->addChild(make<CardSelectorView>(90 * pxScale(), 110 * pxScale()));
    marks->setPosition(52 * pxScale(), 79 * pxScale());
    marks->setState(CardSelectorView::STATE_SHOW);
    shelf.add(selected, "selected");
}

void showCards(FairShelf& shelf)
{
    using Icon = CardsIconView;
    for (const auto& [type, color, count] :
        {std::tuple(Icon::ONE_CARD, Icon::COLOR_BLUE, 6), {Icon::ONE_FLAMED_CARD, Icon::COLOR_ORANGE, 12},
            {Icon::TWO_CARDS, Icon::COLOR_BLUE, 18}, {Icon::TWO_FLAMED_CARDS, Icon::COLOR_ORANGE, 24},
            {Icon::TWO_MINI_CARDS_QUERY_MARK, Icon::COLOR_BLUE, -1},
            {Icon::TWO_MINI_CARDS_QUERY_MARK_2, Icon::COLOR_ORANGE, -1}})
        shelf.add(make<Icon>(type, color, count));
}

const GalleryPage widgetsPage{"widgets", [](GallerySheet& sheet) {
    FairShelf shelf(sheet);
    shelf.startRow(80);
    showBadges(shelf);
    shelf.startRow(130);
    showBalances(shelf);
    shelf.startRow(180);
    showClocks(shelf);
    showCards(shelf);
}, GalleryPage::Stage::game};

const GalleryPage rewardsPage{"rewards", [](GallerySheet& sheet) {
    galleryPlayer();
    FairShelf shelf(sheet);
    shelf.startRow(165, 120);
    for (const auto& [type, subType, quantity] :
        {std::tuple("cash", "", 50), {"cash", "", 100}, {"cash", "", 200}, {"cash", "", 500},
            {"cash", "", 2000}, {"dust", "", 40}, {"chest", "1", 1}, {"chest", "2", 1}, {"chest", "3", 1},
            {"chest", "4", 1}, {"powerup", "instabingo", 2}, {"powerup_card", "rarityRare", 3},
            {"collection", "", 1}, {"customizer", "", 1}, {"quasirandom_voiceover", "", 1}}) {
        auto count =
            make<XTextField>(100, 30, XTextFieldStyle::getWalrus(24), "x" + std::to_string(quantity));
        const auto item = CommodityItem::create(parseCommodityType(type), subType, quantity);
        auto view = ItemViewHelper::getQuestRewardView(item, count);
        view->setScale(0.75 * view->scale());
        shelf.add(view, std::string(type) + " " + subType + "  " + count->text());
    }
    auto dust = ItemViewHelper::getDustForTotalDialogView("128");
    dust->setScale(0.5);
    shelf.add(std::move(dust), "dust total");
}, GalleryPage::Stage::game};

}
