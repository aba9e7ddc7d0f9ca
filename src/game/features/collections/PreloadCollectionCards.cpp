#include "game/features/collections/PreloadCollectionCards.h"

#include "game/assets/ImageAsset.h"
#include "game/assets/loading/AssetQueue.h"
#include "game/models/collections/Collection.h"

void PreloadCollectionCards::startExecution()
{
    if (!collection_)
        return fail();
    AssetList images;
    for (const Ref<CollectionPage>& page : collection_->pages())
        if (!page->comingSoon())
            for (const Ref<CollectionItem>& item : page->items())
                if (ImageAsset* image = item->image()) {
                    image->addParent(parent_);
                    images.emplace_back(image);
                }
    // On a slow line, downloading all of them at once would keep other files waiting until they time out.
    make<AssetQueue>("collection cards")->load(images);
    finish();
}
