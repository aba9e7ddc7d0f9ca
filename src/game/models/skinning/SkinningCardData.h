// A card back: the art of the bingo cards and the style of their numbers.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/assets/XTextFieldStyle.h"
#include "game/models/skinning/CustomizerItemBase.h"

class SkinningCardData : public CustomizerItemBase {
public:
    /// The default card back, or the x2 skin.
    SkinningCardData();
    explicit SkinningCardData(const protocol::CustomCard& record);

    /// Selects the art variant. If the card back was loaded or loading, the other variant is loaded and
    /// `onComplete` is called when it is ready.
    void setIsTablet(bool isTablet, const Callback<>& onComplete = {});
    bool isTablet() const { return isTablet_; }

    void addToLoad(AssetList& list) const { list.emplace_back(variantAtlas()); }
    void load(const Callback<>& onComplete = {});
    void unload();
    bool isLoaded() const { return atlas_ && atlas_->loaded(); }

    /// The atlas to draw from. After a change of the variant, this is the previous atlas until the new one is loaded.
    AtlasAsset* atlas() const { return usesPreviousAtlas() ? previousAtlas_.get() : variantAtlas(); }
    /// Whether atlas() holds the tablet art.
    bool hasTabletArt() const { return isTablet_ != usesPreviousAtlas(); }
    /// "card_background", "title" or "bingo_button". With x2 that of doubled cards.
    Texture getTexture(std::string_view name, bool x2 = false) const;

    /// Of the numbers on the cells.
    XTextFieldStyle cellTextStyle() const;
    /// It stands out above the card.
    bool hasOverhangTopEdge() const { return hasOverhangTopEdge_; }
    std::int32_t setPrice() const { return setPrice_; }

private:
    AtlasAsset* variantAtlas() const;
    bool usesPreviousAtlas() const { return previousAtlas_ && previousAtlas_->loaded() && !isLoaded(); }

    std::string assetName_; // empty when it is that of its picture
    Color cellTextColor_ = 0x585858;
    bool hasOverhangTopEdge_ = false;
    std::int32_t setPrice_ = 0;
    bool isTablet_;
    mutable Ref<AtlasAsset> atlas_;
    Ref<AtlasAsset> previousAtlas_; // of the other variant
};
