// Marks a collection page as claimed in the model and the client data, so that its reward is granted only once.
// CollectionPageRewardDialog grants the reward itself.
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
