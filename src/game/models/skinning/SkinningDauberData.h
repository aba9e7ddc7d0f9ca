// A dauber: the mark that it leaves on a number, and the sparks that fly.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/assets/XTextFieldStyle.h"
#include "game/models/skinning/CustomizerItemBase.h"

/// With x2 everything is that of doubled cards.
class SkinningDauberData : public CustomizerItemBase {
public:
    /// The one that every player has.
    SkinningDauberData() = default;
    explicit SkinningDauberData(const protocol::CustomDaubIcon& record);

    AtlasAsset* atlas() const;
    bool isLoaded() const { return atlas_ && atlas_->loaded(); }
    /// "magicdaub" or "magicdaub_2x": the picture of the dauber itself.
    Texture getTexture(std::string_view name) const { return atlas()->getTexture(name); }
    /// The mark
    Texture getDaubTexture(bool x2) const;
    /// Of the sparks, up to four; at least "particle_0".
    std::vector<std::string> getParticlesTextureNames(bool x2) const;
    /// One of the kinds of CellDaubEffect.
    const std::string& particleAnimation() const { return particleAnimation_; }

    /// Of a number that is marked.
    XTextFieldStyle markedCellTextStyle() const;
    /// Of the experience that flies up from a daub.
    XTextFieldStyle cellDaubFlyUpXPStyle() const;
    Color xpColor() const { return xpColor_; }
    std::int32_t setPrice() const { return setPrice_; }

private:
    std::string assetName_; // empty when it is that of its picture
    std::string particleAnimation_ = "explosion";
    Color xpColor_ = 0x0099ff;
    Color markedCellTextColor_ = WHITE;
    std::int32_t setPrice_ = 0;
    mutable Ref<AtlasAsset> atlas_;
};
