// Preloads the card images of a collection.
#pragma once
#include "game/core/CommandBase.h"

class Collection;

/// Finishes without waiting for the images. They stay cached until LoadManager::releaseParent() is called for
/// `parent`.
class PreloadCollectionCards : public CommandBase {
public:
    PreloadCollectionCards(Collection* collection, const Object* parent)
        : collection_(collection), parent_(parent)
    {
    }

protected:
    void startExecution() override;

private:
    Ref<Collection> collection_;
    Weak<const Object> parent_;
};
