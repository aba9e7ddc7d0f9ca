#include "game/features/collections/ClaimCollectionPageReward.h"

#include "game/GameManager.h"
#include "game/models/collections/CollectionPage.h"
#include "game/models/collections/CollectionsData.h"

ClaimCollectionPageReward::ClaimCollectionPageReward(CollectionPage* collectionPage)
    : collectionPage_(collectionPage)
{
}

ClaimCollectionPageReward::~ClaimCollectionPageReward() = default;

void ClaimCollectionPageReward::startExecution()
{
    collectionPage_->setCompletionMarked(true);
    gameManager()->collectionsData()->setCollectionPageMarked(collectionPage_->id(), true);
    finish();
}
