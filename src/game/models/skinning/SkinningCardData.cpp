#include "game/models/skinning/SkinningCardData.h"

#include "game/core/LayoutHelper.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/skinning/cellDigits.h"

SkinningCardData::SkinningCardData(const protocol::CustomCard& record)
    : CustomizerItemBase(protocol::CARD, record)
    , assetName_(record.asseturl())
    , cellTextColor_(record.cell_text_color())
    , hasOverhangTopEdge_(record.overhang())
    , setPrice_(std::int32_t(record.set_price()))
{
}

AtlasAsset* SkinningCardData::atlas() const
{
    if (!atlas_) {
        const std::string device = layoutHelper()->isLargeScreen() ? "tablet" : "mobile";
        atlas_ = make<AtlasAsset>(
            "skins/" + device + "/cards/" + (assetName_.empty() ? sourceAssetPath() : assetName_));
    }
    return atlas_;
}

Texture SkinningCardData::getTexture(std::string_view name, bool x2) const
{
    return (x2 ? gameManager()->skinningData()->cardSkinX2() : this)->atlas()->getTexture(name);
}

XTextFieldStyle SkinningCardData::cellTextStyle() const
{
    return cellDigits("cell_", 52, cellTextColor_);
}
