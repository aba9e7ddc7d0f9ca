// Many pictures in one file, found by their names. Most of what the game shows is in a few of them.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/display/TextureAtlas.h"

class AtlasAsset : public Object {
public:
    static AtlasAsset* CommonAtlas();
    static AtlasAsset* LoadingAtlas();
    static AtlasAsset* ScratchCardAtlas();

    void setTextureAtlas(Ref<TextureAtlas> atlas) { atlas_ = std::move(atlas); }

    /// There is always one to show: a plate of the given size for what is not there, or not yet.
    Texture getTexture(std::string_view name, int stubWidth = 100, int stubHeight = 100) const;

private:
    Ref<TextureAtlas> atlas_;
};
