#include "game/assets/AtlasAsset.h"

#include "game/assets/AssetsManager.h"
#include "game/assets/loaders/ATFTextureLoader.h"
#include "game/assets/loaders/XMLAssetLoader.h"
#include "game/core/LayoutHelper.h"
#include "runtime/display/TextureAtlas.h"

namespace {

constexpr Color NOT_FOUND = 0x00ffff;
constexpr Color NOT_LOADED = 0x0099ff;

struct NamedAtlases : Object {
    Ref<AtlasAsset> common = make<AtlasAsset>("atlases/common", false);
    Ref<AtlasAsset> loading = make<AtlasAsset>("atlases/loading", false);
    Ref<AtlasAsset> scratchCard = make<AtlasAsset>("atlases/scratch_card");
};

struct StubTextures : Object {
    Texture notFound;
    std::map<std::pair<int, int>, Texture> notLoaded;
};

std::string pathOf(const std::string& atlas, const char* ending)
{
    return std::to_string(layoutHelper()->assetMode()) + "/" + atlas + ending;
}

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

AtlasAsset::AtlasAsset(const std::string& path, bool isRemovable)
    : AssetBase(path, pathOf(path, ".atf"), isRemovable), descriptionPath_(pathOf(path, ".xml"))
{
}

AtlasAsset::~AtlasAsset() = default;

void AtlasAsset::startLoading()
{
    textureLoader_ = make<ATFTextureLoader>(uri());
    descriptionLoader_ = make<XMLAssetLoader>(descriptionPath_, "TextureAtlas");
    startLoader(textureLoader_);
    startLoader(descriptionLoader_);
}

void AtlasAsset::build()
{
    auto image = make<GpuImage>(std::move(std::exchange(textureLoader_, nullptr)->content()));
    const auto description = std::exchange(descriptionLoader_, nullptr);
    atlas_ = make<TextureAtlas>(std::move(image), description->content().rawXMLData, name());
}

Texture AtlasAsset::getTexture(std::string_view name, int stubWidth, int stubHeight) const
{
    if (!atlas_) {
        sosTrace("Atlas " + std::string(name) + " is not loaded", SOSLog::ERROR);
        return getNotLoadedTexture(stubWidth, stubHeight);
    }
    if (const Texture* found = atlas_->find(name))
        return *found;
    sosTrace("Could not find texture : " + std::string(name) + " in atlas " + uri(), SOSLog::WARNING);
    return getNotFoundTexture(stubWidth, stubHeight);
}

bool AtlasAsset::hasTexture(std::string_view textureName) const
{
    return atlas_ && atlas_->find(textureName);
}

void AtlasAsset::purge()
{
    AssetBase::purge();
    atlas_ = nullptr;
}

Texture AtlasAsset::getNotFoundTexture(int width, int height)
{
    Texture& texture = shared<StubTextures>()->notFound;
    if (!texture)
        texture = Texture::filled(width, height, NOT_FOUND);
    return texture;
}

Texture AtlasAsset::getNotLoadedTexture(int width, int height)
{
    Texture& texture = shared<StubTextures>()->notLoaded[{width, height}];
    if (!texture)
        texture = Texture::filled(width, height, NOT_LOADED);
    return texture;
}

Texture AtlasAsset::getEmptyTexture()
{
    return Texture::empty(2, 2);
}
