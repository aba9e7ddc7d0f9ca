// Many pictures in one file, found by their names. Most of what the game shows is in a few of them.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/drawing/Texture.h"

class ATFTextureLoader;
class TextureAtlas;
class XMLAssetLoader;

class AtlasAsset : public AssetBase {
public:
    // Always there once they are loaded
    static AtlasAsset* CommonAtlas();
    static AtlasAsset* LoadingAtlas();
    // While the screens need it
    static AtlasAsset* ScratchCardAtlas();

    /// By its path below the folder of the size in use, such as "atlases/common".
    explicit AtlasAsset(const std::string& path, bool isRemovable = true);
    ~AtlasAsset() override;

    void purge() override;

    /// There is always one to show: a blue plate of the given size until the atlas is loaded, and the not-found texture
    /// for a name that it lacks.
    Texture getTexture(std::string_view name, int stubWidth = 100, int stubHeight = 100) const;
    bool hasTexture(std::string_view textureName) const;
    /// None until it is loaded.
    TextureAtlas* getTextureAtlas() const { return atlas_; }

    // Shared by the whole game

    /// Cyan, in the size that was asked for first.
    static Texture getNotFoundTexture(int width = 100, int height = 100);
    static Texture getNotLoadedTexture(int width = 100, int height = 100);
    /// For pictures that come later
    static Texture getEmptyTexture();

private:
    void startLoading() override;
    void build() override;

    std::string descriptionPath_;
    Ref<ATFTextureLoader> textureLoader_;
    Ref<XMLAssetLoader> descriptionLoader_;
    Ref<TextureAtlas> atlas_;
};
