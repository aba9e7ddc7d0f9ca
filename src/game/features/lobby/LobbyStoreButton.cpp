#include "game/features/lobby/LobbyStoreButton.h"

#include "game/core/LayoutHelper.h"
#include "game/models/offers/OfferItem.h"

namespace {

struct Ribbon {
    std::string_view type, texture;
};

constexpr std::array ribbons{
    Ribbon{LobbyStoreButton::BADGE_CORNER_FREE, "controls/badge_free"},
    Ribbon{LobbyStoreButton::BADGE_CORNER_SALE, "controls/badge_sale"},
    Ribbon{LobbyStoreButton::BADGE_CORNER_NEW, "controls/badge_new"},
};

}

void LobbyStoreButton::showMark(StoreButtonMark mark, OfferItem* offer)
{
    setBadge(mark == StoreButtonMark::ribbonFree  ? BADGE_CORNER_FREE
            : mark == StoreButtonMark::ribbonSale ? BADGE_CORNER_SALE
            : mark == StoreButtonMark::ribbonNew  ? BADGE_CORNER_NEW
                                                  : "");
    if (mark == StoreButtonMark::saleBadge)
        setRoundSaleBadge(SaleBadgeView::TYPE_SMALL, offer->badgeTypeTable(), offer->combinedSalePercents(),
            offer->iconTexture());
    else
        setRoundSaleBadge({});
}

void LobbyStoreButton::setRoundSaleBadge(std::optional<SaleBadgeView::Type> type,
    const ValueDataTable& badgeTypeTable, double percentValue, const Texture& iconTexture,
    Callback<> clickCallback)
{
    if (!type) {
        if (saleBadgeView_)
            std::exchange(saleBadgeView_, nullptr)->destroy();
        return;
    }
    if (saleBadgeView_) {
        saleBadgeView_->setProperties(percentValue, badgeTypeTable, iconTexture);
        saleBadgeView_->playEffect();
    } else {
        saleBadgeView_ = addChild(make<SaleBadgeView>(
            *type, badgeTypeTable, percentValue, iconTexture, "", std::move(clickCallback)));
        startBadgeJumps();
        // The badge stops jumping when the button leaves the stage, and the lobby reuses the button.
        saleBadgeView_->addEventListener(ADDED_TO_STAGE, {this, &LobbyStoreButton::startBadgeJumps});
    }
    const double longestSide = std::max(iconTexture.width(), iconTexture.height());
    saleBadgeView_->setScale(iconTexture ? std::min(100 * pxScale() / longestSide, 1.0) : 1);
    reposition();
}

void LobbyStoreButton::startBadgeJumps()
{
    saleBadgeView_->showJump(1000, 0, 6000);
}

void LobbyStoreButton::setBadge(std::string_view type)
{
    if (type == badgeType_)
        return;
    badgeType_ = type;
    if (badgeImage_)
        badgeImage_->destroy();
    badgeImage_ = nullptr;
    const auto ribbon = std::ranges::find(ribbons, type, &Ribbon::type);
    if (ribbon == ribbons.end())
        return;
    badgeImage_ = addChild(make<Image>(commonTexture(ribbon->texture)));
    badgeImage_->setTouchable(false);
    reposition();
}

void LobbyStoreButton::reposition()
{
    XButton::reposition();
    if (saleBadgeView_) {
        raise(saleBadgeView_);
        saleBadgeView_->setPosition(0, 36 * pxScale());
    }
    if (!badgeImage_)
        return;
    raise(badgeImage_);
    badgeImage_->setPosition(4 * pxScale(), -2 * pxScale());
}
