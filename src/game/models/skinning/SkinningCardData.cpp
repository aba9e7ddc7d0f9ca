/*
 * Manages a card skin's texture atlas, which differs between phone and tablet. variantAtlas()
 * creates the atlas for the current layout on first use, and setIsTablet() sets the old one aside
 * until load() has completed for the new layout.
 */
#include "game/models/skinning/SkinningCardData.h"

#include "game/core/LayoutHelper.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/skinning/cellDigits.h"

// The layout is read once, at construction; later changes have to arrive through setIsTablet().
SkinningCardData::SkinningCardData() : isTablet_(layoutHelper()->isLargeScreen()) { }

SkinningCardData::SkinningCardData(const protocol::CustomCard& record)
    : SkinBase(protocol::CARD, record)
    , assetName_(record.asseturl())
    , cellTextColor_(record.cell_text_color())
    , hasOverhangTopEdge_(record.overhang())
    , isTablet_(layoutHelper()->isLargeScreen())
{
}

void SkinningCardData::setIsTablet(bool isTablet, const Callback<>& onComplete)
{
    if (isTablet == isTablet_)
        return;
    isTablet_ = isTablet;
    // If the layout changes back before loading has finished, this swap brings the first atlas
    // back instead of creating another.
    std::swap(atlas_, previousAtlas_);
    // If the old layout had no atlas, nothing is loaded and `onComplete` is not called.
    if (previousAtlas_)
        load(onComplete);
}

void SkinningCardData::load(const Callback<>& onComplete, const Callback<>& onError)
{
    variantAtlas()->load({this,
                             [this, onComplete] {
        if (isLoaded())
            previousAtlas_ = nullptr; // not purged, because a screen's load queue may still be waiting for it
        onComplete();
    }},
        onError);
}

void SkinningCardData::unload()
{
    previousAtlas_ = nullptr;
    // Clearing the member first makes the next variantAtlas() call create a new atlas rather than
    // return the purged one.
    if (const Ref<AtlasAsset> atlas = std::exchange(atlas_, nullptr))
        atlas->purge();
}

AtlasAsset* SkinningCardData::variantAtlas() const
{
    if (!atlas_) {
        const std::string device = isTablet_ ? "tablet" : "mobile";
        // Without an asset name, the path uses the image name, as in "skins/mobile/cards/x". Only
        // the default skin's atlas is mandatory, because the other skins can fall back to it.
        atlas_ = make<SkinAsset<AtlasAsset>>(
            "skins/" + device + "/cards/" + (assetName_.empty() ? sourceAssetPath() : assetName_),
            this != gameManager()->skinningData()->defaultCardSkin());
    }
    return atlas_;
}

Texture SkinningCardData::getTexture(std::string_view name, bool x2) const
{
    // Large textures come from the shared X2 skin, whichever skin this is.
    return (x2 ? gameManager()->skinningData()->cardSkinX2() : this)->atlas()->getTexture(name);
}

XTextFieldStyle SkinningCardData::cellTextStyle() const
{
    return cellDigits("cell_", 52, cellTextColor_);
}
