#include "game/features/collections/CollectionItemRenderer.h"

#include "game/features/collections/CollectionsScreen.h"
#include "game/models/collections/Collection.h"
#include "game/ui/dialogs/DialogsManager.h"

void CollectionItemRenderer::setItem(CollectionItem* item)
{
    if (item == item_)
        return;
    changeCard();
    item_ = item;
}

std::string CollectionItemRenderer::countLabelText() const
{
    return "X " + (item_ ? std::to_string(item_->duplicates()) : "");
}

ImageAssetContainer::Source CollectionItemRenderer::cardBackSource() const
{
    if (!item_ || !item_->collection())
        return {};
    return Ref(item_->collection()->cardBack());
}

View* CollectionItemRenderer::burnAnimationContainer() const
{
    return DialogsManager::instance()->getDialogByClass<CollectionsScreen>();
}

void CollectionItemRenderer::commitData()
{
    CardItemRenderer::commitData();
    if (hasItem())
        setCountBackground(
            item_->duplicates() >= 2 ? "dialogs/collections/green_badge" : "dialogs/collections/blue_badge");
}
