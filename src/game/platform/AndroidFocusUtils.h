// Tracks input focus on Android, where other windows can cover the game.
#pragma once
#include "runtime/core/EventDispatcher.h"

class AndroidFocusUtils : public EventDispatcher {
public:
    static constexpr EventType<> CHANGE{"change"};

    AndroidFocusUtils();

    bool inFocus() const { return inFocus_; }
    void setInFocus(bool inFocus);

private:
    bool inFocus_ = true;
};
