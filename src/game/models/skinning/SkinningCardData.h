// A look of the bingo cards.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/assets/XTextFieldStyle.h"
#include "game/models/skinning/CustomizerItemBase.h"

class SkinningCardData : public CustomizerItemBase {
public:
    /// The one that every player has, or the one of doubled cards.
    SkinningCardData() = default;
    explicit SkinningCardData(const protocol::CustomCard& record);

    /// Its pictures, for phones or for tablets.
    AtlasAsset* atlas() const;
    bool isLoaded() const { return atlas_ && atlas_->loaded(); }
    /// "card_background", "title" or "bingo_button". With x2 that of doubled cards.
    Texture getTexture(std::string_view name, bool x2 = false) const;

    /// Of the numbers on the cells.
    XTextFieldStyle cellTextStyle() const;
    /// It stands out above the card.
    bool hasOverhangTopEdge() const { return hasOverhangTopEdge_; }
    std::int32_t setPrice() const { return setPrice_; }

private:
    std::string assetName_; // empty when it is that of its picture
    Color cellTextColor_ = 0x585858;
    bool hasOverhangTopEdge_ = false;
    std::int32_t setPrice_ = 0;
    mutable Ref<AtlasAsset> atlas_;
};
