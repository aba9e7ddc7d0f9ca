// Describes how a granted reward looks as a card in the "YOU GOT:" grid, which lists everything that the player has
// won.
#pragma once
#include "game/features/rewards/AwardImageAssetContainer.h"

class ICardData;

struct AwardCard {
    /// Cash or power-ups: a texture of the common atlas with the quantity in its corner.
    static AwardCard resource(std::string_view texture, std::int64_t quantity);
    /// A collection card or a customizer, with the glow of its rarity.
    static AwardCard collectible(ICardData* card);

    /// Starts loading the image, so that it is ready when the card is revealed.
    void preload() const;
    Ref<View> createView() const { return make<AwardImageAssetContainer>(source, glow, number); }

    AwardImageAssetContainer::Source source;
    std::string glow; // the name of the glow's texture in the common atlas
    std::string number; // empty for none
};
