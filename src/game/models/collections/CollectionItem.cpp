#include "game/models/collections/CollectionItem.h"

#include "game/GameManager.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/loading/LoadManager.h"
#include "game/models/collections/Collection.h"
#include "game/models/game/GameData.h"

CollectionItem::CollectionItem(Collection* collection) : collection_(collection), comingSoon_(true) { }

CollectionItem::CollectionItem(const protocol::CollectionItemDataMessage& record, Collection* collection)
    : collection_(collection)
    , id_(record.item_id())
    , name_(record.name())
    , rarity_(record.rarity())
    , index_(record.item_idx())
    , weight_(record.weight())
    , numberToExchange_(int(record.number_to_convert()))
    , imagePath_(record.image_path())
{
}

CollectionItem::~CollectionItem() = default;

ImageAsset* CollectionItem::image()
{
    if (!image_ && !imagePath_.empty())
        image_ = LoadManager::instance()->getImageAssetByName(imagePath_);
    return image_;
}

void CollectionItem::setOwned(bool owned)
{
    if (std::exchange(owned_, owned) != owned)
        dispatchEvent(CHANGE);
}

double CollectionItem::dustGain() const
{
    return gameManager()->gameData()->getCollectionDustGain(rarity_);
}
