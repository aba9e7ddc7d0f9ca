// Marks a page as claimed, in the model and in the client data, so that it pays only once.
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
