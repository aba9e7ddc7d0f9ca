#include "game/features/rewards/AwardCard.h"

#include "game/assets/AtlasAsset.h"
#include "game/models/collections/CollectionItem.h"
#include "game/models/skinning/CustomizerItemBase.h"

AwardCard AwardCard::resource(std::string_view texture, std::int64_t quantity)
{
    return {commonTexture(texture), "cards/card_glow_cian", std::to_string(quantity)};
}

AwardCard AwardCard::collectible(ICardData* card)
{
    Ref<ImageAsset> image;
    if (auto* item = dynamic_cast<CollectionItem*>(card))
        image = item->image();
    else if (auto* customizer = dynamic_cast<CustomizerItemBase*>(card))
        image = customizer->uiAsset();
    return {std::move(image), card->rarityGlowBg(), ""};
}

void AwardCard::preload() const
{
    if (const auto* image = std::get_if<Ref<ImageAsset>>(&source); image && *image)
        (*image)->load();
}
