// A texture atlas asset. A few atlases hold most of the game's images.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/drawing/Texture.h"

class ATFTextureLoader;
class TextureAtlas;
class XMLAssetLoader;

class AtlasAsset : public AssetBase {
public:
    // Never purged
    static AtlasAsset* CommonAtlas();
    static AtlasAsset* LoadingAtlas();
    // Purged when no screen needs it
    static AtlasAsset* ScratchCardAtlas();

    /// `path` is relative to the current resolution's folder, such as "atlases/common". `isRemovable` allows the game
    /// to purge the atlas when no screen needs it.
    explicit AtlasAsset(const std::string& path, bool isRemovable = true);
    ~AtlasAsset() override;

    void purge() override;

    /// Returns getNotLoadedTexture() in the given size until the atlas is loaded, and getNotFoundTexture() for an
    /// unknown name.
    Texture getTexture(std::string_view name, int stubWidth = 100, int stubHeight = 100) const;
    bool hasTexture(std::string_view textureName) const;
    /// Null until loaded.
    TextureAtlas* getTextureAtlas() const { return atlas_; }

    // Shared placeholder textures

    /// Returns a cyan texture that stands for a missing image. All calls return the same texture, in the size that the
    /// first call asked for.
    static Texture getNotFoundTexture(int width = 100, int height = 100);
    /// Returns a blue texture that stands for an image whose atlas has not loaded yet.
    static Texture getNotLoadedTexture(int width = 100, int height = 100);
    /// Returns a transparent texture for images whose real texture is set later.
    static Texture getEmptyTexture();

private:
    void startLoading() override;
    void build() override;

    std::string descriptionPath_;
    Ref<ATFTextureLoader> textureLoader_;
    Ref<XMLAssetLoader> descriptionLoader_;
    Ref<TextureAtlas> atlas_;
};

inline Texture commonTexture(std::string_view name)
{
    return AtlasAsset::CommonAtlas()->getTexture(name);
}
