// A card skin: the images of the bingo cards and the style of their numbers. There are two variants of the images,
// for phones and for tablets.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/assets/XTextFieldStyle.h"
#include "game/models/skinning/SkinAsset.h"
#include "game/models/skinning/SkinBase.h"

class SkinningCardData : public SkinBase {
public:
    /// Only for CustomizerItemBase::createDefault(), which then sets the name and the images. Used for the two
    /// built-in card skins: the default one, and the "x2 skin" for cards with an active x2 power-up.
    SkinningCardData();
    explicit SkinningCardData(const protocol::CustomCard& record);

    /// Selects the tablet or the phone variant. If the previous variant was loaded or loading, the selected one is
    /// loaded now, and `onComplete` is called when it is ready. Otherwise `onComplete` is not called.
    void setIsTablet(bool isTablet, const Callback<>& onComplete = {});
    bool isTablet() const { return isTablet_; }

    void addToLoad(AssetList& list) override { list.emplace_back(variantAtlas()); }
    void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) override;
    void unload() override;
    bool isUsable() const override { return isLoaded(); }
    bool loadFailed() const override { return atlas_ && atlas_->failed(); }
    std::string numberFontName() const override { return std::string(cellTextStyle().fontName); }
    bool isLoaded() const { return atlas_ && atlas_->loaded(); }

    /// The atlas to draw from. After setIsTablet(), this is the other variant's atlas until the new one is loaded.
    AtlasAsset* atlas() const { return usesPreviousAtlas() ? previousAtlas_.get() : variantAtlas(); }
    /// Whether atlas() has the tablet variant.
    bool hasTabletArt() const { return isTablet_ != usesPreviousAtlas(); }
    /// Returns the texture "card_background", "title" (the image at the top centre of the card) or "bingo_button". With
    /// `x2` it comes from the x2 skin.
    Texture getTexture(std::string_view name, bool x2 = false) const;

    /// The style of unmarked numbers.
    XTextFieldStyle cellTextStyle() const;
    /// Whether the background image reaches above the top edge of the card.
    bool hasOverhangTopEdge() const { return hasOverhangTopEdge_; }

private:
    AtlasAsset* variantAtlas() const;
    bool usesPreviousAtlas() const { return previousAtlas_ && previousAtlas_->loaded() && !isLoaded(); }

    std::string assetName_; // the name of the atlas; if empty, it is sourceAssetPath()
    Color cellTextColor_ = 0x585858;
    bool hasOverhangTopEdge_ = false;
    bool isTablet_;
    mutable Ref<SkinAsset<AtlasAsset>> atlas_;
    Ref<SkinAsset<AtlasAsset>> previousAtlas_; // of the other variant
};
