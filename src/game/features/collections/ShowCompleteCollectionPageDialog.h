// Opens the reward dialog of a completed collection page, unless it has been shown already.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/collections/CollectionPage.h"

class ShowCompleteCollectionPageDialog : public CommandBase {
public:
    explicit ShowCompleteCollectionPageDialog(CollectionPage* collectionPage)
        : collectionPage_(collectionPage)
    {
    }

protected:
    void startExecution() override;

private:
    Ref<CollectionPage> collectionPage_;
};
