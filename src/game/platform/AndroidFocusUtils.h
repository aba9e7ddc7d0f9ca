// Whether the player's fingers reach the game: on Android other windows can lie in front of it.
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
