// The player's friends on the social network.
#pragma once
#include "runtime/core/shared.h"

class FacebookData : public Object {
public:
    static FacebookData* instance() { return shared<FacebookData>(); }

    /// Whether there are lists of friends, be they empty.
    bool isInitialized() const { return initialized_; }
    void clear() { initialized_ = true; }
    void clearAndInit() { clear(); }

private:
    bool initialized_ = false;
};
