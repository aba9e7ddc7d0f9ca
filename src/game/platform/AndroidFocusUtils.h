// Tracks input focus on Android, where other windows can cover the game.
#pragma once
#include "runtime/core/EventDispatcher.h"

class AndroidFocusUtils : public EventDispatcher {
public:
    /// Dispatched when the game gains or loses focus.
    static constexpr EventType<> CHANGE{"change"};

    AndroidFocusUtils();

    bool inFocus() const { return inFocus_; }

private:
    void setInFocus(bool inFocus);

    bool inFocus_ = true;
};
