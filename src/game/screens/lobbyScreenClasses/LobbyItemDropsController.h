// Cards and looks that the player has won fly into the buttons of the lobby.
#pragma once
#include "runtime/core/Object.h"

class CollectionItem;
class CustomizerItemBase;

class LobbyItemDropsController : public Object {
public:
    /// Of the lobby that is shown; none while there is none.
    static LobbyItemDropsController* current();
    static void setCurrent(LobbyItemDropsController* controller);

    /// Takes out of the lists what it shows, one after the other.
    virtual void showDrops(
        std::vector<Ref<CollectionItem>>& cards, std::vector<Ref<CustomizerItemBase>>& customizers) = 0;
};
