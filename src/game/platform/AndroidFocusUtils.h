// Tracks input focus on Android, where other windows can cover the game.
#pragma once
#include "runtime/core/EventDispatcher.h"

class AndroidFocusUtils : public EventDispatcher {
public:
    /// Dispatched when the game gains or loses focus.
    static constexpr EventType<> CHANGE{"change"};

    AndroidFocusUtils();

    bool inFocus() const { return inFocus_; }
    /// Called by this class itself when the game gains or loses focus.
    void setInFocus(bool inFocus);

private:
    bool inFocus_ = true;
};
