#include "game/assets/AtlasAsset.h"

namespace {

struct NamedAtlases : Object {
    Ref<AtlasAsset> common = make<AtlasAsset>();
    Ref<AtlasAsset> loading = make<AtlasAsset>();
    Ref<AtlasAsset> scratchCard = make<AtlasAsset>();
};

}

AtlasAsset* AtlasAsset::CommonAtlas()
{
    return shared<NamedAtlases>()->common;
}

AtlasAsset* AtlasAsset::LoadingAtlas()
{
    return shared<NamedAtlases>()->loading;
}

AtlasAsset* AtlasAsset::ScratchCardAtlas()
{
    return shared<NamedAtlases>()->scratchCard;
}

Texture AtlasAsset::getTexture(std::string_view name, int stubWidth, int stubHeight) const
{
    const Texture* found = atlas_ ? atlas_->find(name) : nullptr;
    return found ? *found : Texture::filled(stubWidth, stubHeight, atlas_ ? 0x00ffff : 0x0099ff);
}
