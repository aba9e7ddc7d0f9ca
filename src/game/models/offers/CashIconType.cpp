/*
 * Turns cash amounts into icon types through a table of thresholds, and icon types into textures.
 * Offer packs have their own art for three types and share the rest with quest rewards.
 */
#include "game/models/offers/CashIconType.h"

#include "game/assets/AtlasAsset.h"
#include "game/models/offers/parseThresholds.h"

std::optional<ValueDataTable> CashIconType::parseFromString(std::string_view raw)
{
    return parseThresholds(raw, SAFE + 1);
}

ValueDataTable CashIconType::defaultTable()
{
    // Each key is the largest amount for its type: 200 still gives CARD_2, while 201 gives CARD_4.
    return ValueDataTable(
        std::map<double, Value>{{200, CARD_2}, {350, CARD_4}, {500, CASE}, {2000, BAG}, {2000000, SAFE}});
}

Texture CashIconType::textureByType(int type)
{
    switch (type) {
    case CARD_2:
        return AtlasAsset::ScratchCardAtlas()->getTexture("offers/card_cash_2");
    case CARD_4:
        return AtlasAsset::ScratchCardAtlas()->getTexture("offers/card_cash_4");
    case CASE:
        return AtlasAsset::ScratchCardAtlas()->getTexture("offers/cash_case");
    default:
        // BAG and SAFE look the same in both places. An unknown type also ends up here and gets
        // the empty texture.
        return questAwardTextureByType(type);
    }
}

Texture CashIconType::questAwardTextureByType(int type)
{
    switch (type) {
    case CARD_2:
        return commonTexture("store/cash_icons/icon2");
    case CARD_4:
        return commonTexture("store/cash_icons/icon3");
    case CASE:
        return commonTexture("store/cash_icons/icon4");
    case BAG:
        return AtlasAsset::ScratchCardAtlas()->getTexture("offers/cash_bag");
    case SAFE:
        return commonTexture("store/cash_icons/icon6");
    default:
        return AtlasAsset::getEmptyTexture();
    }
}
