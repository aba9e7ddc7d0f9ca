/*
 * Loads a dauber's atlas on demand and takes its textures and text styles from it and from the
 * server's record, with fallbacks for textures that the atlas lacks.
 */
#include "game/models/skinning/SkinningDauberData.h"

#include "game/models/skinning/cellDigits.h"

namespace {

constexpr int MAX_PARTICLE_TEXTURES = 4;

}

SkinningDauberData::SkinningDauberData(const protocol::CustomDaubIcon& record)
    : SkinBase(protocol::DAUB_ICON, record)
    , assetName_(record.asseturl())
    , particleAnimation_(record.practicleanimation())
    , xpColor_(record.color())
    , markedCellTextColor_(record.marked_cell_text_color())
{
}

void SkinningDauberData::load(const Callback<>& onComplete, const Callback<>& onError)
{
    // The callback is stored instead of being passed to the atlas, so that unload() can drop it
    // during loading.
    setOnLoadComplete(onComplete);
    atlas()->load({this, [this] { callOnLoadComplete(); }}, onError);
}

void SkinningDauberData::unload()
{
    setOnLoadComplete({});
    // Clears the member before purging, so the next atlas() call creates a new asset.
    if (const auto atlas = std::exchange(atlas_, nullptr))
        atlas->purge();
}

// Never null: the asset is created at the first use, but not loaded.
AtlasAsset* SkinningDauberData::atlas() const
{
    if (!atlas_)
        atlas_ = make<SkinAsset<AtlasAsset>>(
            "skins/daubers/" + (assetName_.empty() ? sourceAssetPath() : assetName_), !defaultItem());
    return atlas_;
}

Texture SkinningDauberData::getDaubTexture(bool x2) const
{
    if (!x2)
        return getTexture("daub");
    return atlas()->hasTexture("daub_x2") ? getTexture("daub_x2") : commonTexture("card/daub_x2");
}

std::vector<std::string> SkinningDauberData::getParticlesTextureNames(bool x2) const
{
    std::vector<std::string> names;
    // Stops at the first gap: with particle_0, particle_1 and particle_3, only the first two are
    // returned.
    for (int i = 0; i < MAX_PARTICLE_TEXTURES; ++i) {
        std::string name = (x2 ? "particle_x2_" : "particle_") + std::to_string(i);
        if (!atlas()->hasTexture(name))
            break;
        names.push_back(std::move(name));
    }
    // The list is never empty. An x2 dauber without x2 particles gets the normal first one.
    if (names.empty())
        names.emplace_back("particle_0");
    return names;
}

XTextFieldStyle SkinningDauberData::markedCellTextStyle() const
{
    return cellDigits("markedCell_", 55, markedCellTextColor_);
}

XTextFieldStyle SkinningDauberData::cellDaubFlyUpXPStyle() const
{
    return XTextFieldStyle::getWalrus(32).setShadow(1.5, xpColor_).setStroke(0.3, xpColor_);
}
