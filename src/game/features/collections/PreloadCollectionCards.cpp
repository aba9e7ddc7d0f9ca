#include "game/features/collections/PreloadCollectionCards.h"

#include "game/assets/ImageAsset.h"
#include "game/models/collections/Collection.h"

void PreloadCollectionCards::startExecution()
{
    if (!collection_)
        return fail();
    for (const Ref<CollectionPage>& page : collection_->pages())
        if (!page->comingSoon())
            for (const Ref<CollectionItem>& item : page->items())
                if (ImageAsset* image = item->image())
                    image->loadForParent({}, {}, parent_);
    finish();
}
