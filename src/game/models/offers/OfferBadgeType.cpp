#include "game/models/offers/OfferBadgeType.h"

#include "game/assets/AtlasAsset.h"
#include "game/models/offers/parseThresholds.h"

namespace {

constexpr std::array COLOR_NAMES{"green", "purple", "red"};

Texture badgeTexture(const std::string& prefix, int type)
{
    if (type < 0 || type >= std::ssize(COLOR_NAMES))
        return AtlasAsset::getEmptyTexture();
    return AtlasAsset::ScratchCardAtlas()->getTexture(prefix + COLOR_NAMES[std::size_t(type)]);
}

}

std::optional<ValueDataTable> OfferBadgeType::parseFromString(std::string_view raw)
{
    return parseThresholds(raw, COLOR_NAMES.size());
}

ValueDataTable OfferBadgeType::defaultTable()
{
    return ValueDataTable(std::map<double, Value>{
        {60, ROUND_SAW_EDGE_GREEN}, {75, ROUND_SAW_EDGE_PURPLE}, {10000, ROUND_SAW_EDGE_RED}});
}

Texture OfferBadgeType::textureByType(int type)
{
    return badgeTexture("offers/badge_", type);
}

Texture OfferBadgeType::textureBorderedByType(int type)
{
    return badgeTexture("offers/badge_bordered_", type);
}
