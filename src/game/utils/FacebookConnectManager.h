// Cash for playing with one's friends: each player of the social network gets it once.
#pragma once
#include "runtime/core/Object.h"

class FacebookConnectManager : public Object {
public:
    /// Looks after a sign-in whether the player still has it to come.
    void handleConnectFacebookBonus();
    bool bonusAvailable() const { return bonusAvailable_; }

private:
    bool bonusAvailable_ = false;
};
