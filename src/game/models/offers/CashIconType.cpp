#include "game/models/offers/CashIconType.h"

#include "game/assets/AtlasAsset.h"

Texture CashIconType::questAwardTextureByType(int type)
{
    switch (type) {
    case CARD_2:
        return AtlasAsset::CommonAtlas()->getTexture("store/cash_icons/icon2");
    case CARD_4:
        return AtlasAsset::CommonAtlas()->getTexture("store/cash_icons/icon3");
    case CASE:
        return AtlasAsset::CommonAtlas()->getTexture("store/cash_icons/icon4");
    case BAG:
        return AtlasAsset::ScratchCardAtlas()->getTexture("offers/cash_bag");
    case SAFE:
        return AtlasAsset::CommonAtlas()->getTexture("store/cash_icons/icon6");
    default:
        return AtlasAsset::getEmptyTexture();
    }
}
