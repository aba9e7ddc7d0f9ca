#include "game/features/lobby/LobbyStoreButton.h"

#include "game/core/LayoutHelper.h"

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
    badgeImage_ = addChild(make<Image>(AtlasAsset::CommonAtlas()->getTexture(ribbon->texture)));
    badgeImage_->setTouchable(false);
    reposition();
}

void LobbyStoreButton::reposition()
{
    XButton::reposition();
    if (!badgeImage_)
        return;
    raise(badgeImage_);
    badgeImage_->setPosition(4 * pxScale(), -2 * pxScale());
}
