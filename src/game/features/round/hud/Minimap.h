// Beside the cards of a round: the patterns that win in this room.
#pragma once
#include "game/features/round/hud/CardPatternHintRenderer.h"
#include "runtime/core/Resettable.h"

class Minimap : public View {
public:
    /// For developers: a tap drops any power-up onto the cards.
    static inline Resettable<bool> DEBUG_TAKE_POWERUP_BY_CLICK{false};

    /// The room is the one that the player is in now.
    Minimap();

private:
    void onTouch(Event& event);

    Ref<CardPatternHintRenderer> renderer_;
};
