// Has the pictures of a collection's cards fetched before the player wins any of them.
#pragma once
#include "game/core/CommandBase.h"

class Collection;

/// Only begins with it. The pictures stay as long as their parent uses them.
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
