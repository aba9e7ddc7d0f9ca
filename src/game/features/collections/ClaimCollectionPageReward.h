// The player has got the prizes of a page; he gets them once.
#pragma once
#include "game/core/CommandBase.h"

class CollectionPage;

class ClaimCollectionPageReward : public CommandBase {
public:
    explicit ClaimCollectionPageReward(CollectionPage* collectionPage);
    ~ClaimCollectionPageReward() override;

protected:
    void startExecution() override;

private:
    Ref<CollectionPage> collectionPage_;
};
