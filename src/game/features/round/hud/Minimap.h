// A miniature card beside the player's cards that shows the room's winning patterns in turn.
#pragma once
#include "game/features/round/hud/CardPatternHintRenderer.h"
#include "runtime/core/Resettable.h"

class Minimap : public View {
public:
    /// Debug switch: a tap on the minimap drops a random power-up onto the cards.
    static inline Resettable<bool> DEBUG_TAKE_POWERUP_BY_CLICK{false};

    /// Uses the patterns of the current room.
    Minimap();

private:
    void onTouch(Event& event);

    Ref<CardPatternHintRenderer> renderer_;
};
