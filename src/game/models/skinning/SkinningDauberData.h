// A dauber: the mark that it leaves on a number, and its particle effect.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/assets/XTextFieldStyle.h"
#include "game/models/skinning/SkinAsset.h"
#include "game/models/skinning/SkinBase.h"

/// Some functions have a parameter `x2`. It selects the variant for cards with an active x2 power-up.
class SkinningDauberData : public SkinBase {
public:
    /// The default dauber.
    SkinningDauberData() = default;
    explicit SkinningDauberData(const protocol::CustomDaubIcon& record);

    void addToLoad(AssetList& list) override { list.emplace_back(atlas()); }
    /// Dispatches EVENT_RESOURCES_LOADED after `onComplete`.
    void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) override;
    void unload() override;
    bool isUsable() const override { return isLoaded(); }
    bool loadFailed() const override { return atlas_ && atlas_->failed(); }
    std::string numberFontName() const override { return std::string(markedCellTextStyle().fontName); }

    AtlasAsset* atlas() const;
    bool isLoaded() const { return atlas_ && atlas_->loaded(); }
    /// Returns a texture of the atlas. "magicdaub" and, for x2 cards, "magicdaub_2x" show the dauber itself.
    Texture getTexture(std::string_view name) const { return atlas()->getTexture(name); }
    /// Returns the mark on a daubed number.
    Texture getDaubTexture(bool x2) const;
    /// Returns the names of one to four particle textures. If the atlas has none for this variant, returns
    /// "particle_0".
    std::vector<std::string> getParticlesTextureNames(bool x2) const;
    /// The type of the particle effect, one of those in CellDaubEffect.
    const std::string& particleAnimation() const { return particleAnimation_; }
    void setParticleAnimation(std::string type) { particleAnimation_ = std::move(type); }

    /// The style of a daubed number.
    XTextFieldStyle markedCellTextStyle() const;
    /// The style of the XP points that float up from a daubed number.
    XTextFieldStyle cellDaubFlyUpXPStyle() const;
    /// The colour of the outline and shadow in cellDaubFlyUpXPStyle().
    Color xpColor() const { return xpColor_; }

private:
    std::string assetName_; // the name of the atlas; if empty, it is sourceAssetPath()
    std::string particleAnimation_ = "explosion";
    Color xpColor_ = 0x0099ff;
    Color markedCellTextColor_ = WHITE;
    mutable Ref<SkinAsset<AtlasAsset>> atlas_;
};
