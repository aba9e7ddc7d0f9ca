// The player's friends on the social network.
#pragma once
#include "runtime/core/shared.h"

class FacebookData : public Object {
public:
    static FacebookData* instance() { return shared<FacebookData>(); }

    /// Whom the player has invited and given something, and whose inbox is full.
    void parseSignInMessage(const protocol::SignInOkMessage& message);
    const std::vector<protocol::InvitedPlayerMessage>& uniqueInvitedPlayers() const
    {
        return invitedPlayers_;
    }
    const std::vector<protocol::GiftedPlayerMessage>& uniqueGiftedPlayers() const { return giftedPlayers_; }
    const std::vector<std::string>& fullQueueFacebookIds() const { return fullQueueFacebookIds_; }

    /// Whether there are lists of friends, be they empty.
    bool isInitialized() const { return initialized_; }
    void clear() { initialized_ = true; }
    void clearAndInit() { clear(); }

private:
    bool initialized_ = false;
    std::vector<protocol::InvitedPlayerMessage> invitedPlayers_;
    std::vector<protocol::GiftedPlayerMessage> giftedPlayers_;
    std::vector<std::string> fullQueueFacebookIds_;
};
