// A friend of the player on the social network.
#pragma once
#include "runtime/core/Object.h"

class FacebookFriend : public Object {
public:
    FacebookFriend(std::string facebookId, std::string firstName, std::string lastName,
        bool isInvitable = false, std::string pictureUrl = {}, std::string inviteToken = {});

    /// Returns the address of the avatar, or an empty string if there is none.
    std::string pictureURL() const;
    /// Whether the display font has every character of the first name.
    bool isFirstNameLatinChars() const;

    const std::string facebookId; // empty for a friend known only by an invite token
    const std::string firstName, lastName;
    const bool isInvitable; // true if the friend does not have the game
    const std::string inviteToken;
    bool selected = false; // in the send-gifts or invite-friends dialog
    int giftsCount = 0; // gifts sent to this friend; only counted for the developer tools' fake friends

private:
    std::string pictureUrl_;
    mutable std::optional<bool> isFirstNameLatinChars_;
};

using FacebookFriends = std::vector<Ref<FacebookFriend>>;
