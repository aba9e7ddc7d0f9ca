// The player's friends on the social network, and the gifts and invitations already sent to them.
#pragma once
#include "game/models/FacebookFriend.h"
#include "runtime/core/EventDispatcher.h"
#include "runtime/core/shared.h"
#include "runtime/storage/Value.h"

#include <set>

/// Records when a friend was last sent a gift or an invitation.
struct FacebookIdAndTimestamp {
    std::string facebookId; // for a friend without the game, the invitation token
    std::int64_t timestamp = 0; // server time in milliseconds
    std::uint32_t giftsCount = 0; // gifts sent to this friend
};

class FacebookData : public EventDispatcher {
public:
    /// The friends who have the game have been fetched.
    static constexpr EventType<> FRIENDS_LOADED{"friendsLoaded"};
    /// Friends have been added to uniqueGiftedPlayers(), or have got another gift.
    static constexpr EventType<> GIFTS_SENT{"giftsSent"};
    /// Asks for the friends-permission prompt. Carries the action of its "Accept" button.
    static constexpr EventType<Callback<>> PERMISSION_PROMPT_NEEDED{"friendsPermissionPromptNeeded"};

    static FacebookData* instance() { return shared<FacebookData>(); }

    /// Clears the lists of friends who have the game and of friends who can be invited. allActualFriends() is
    /// kept, so names can still be looked up.
    void clear();
    /// Clears, then fetches the friends.
    void clearAndInit();
    /// Whether clear() or clearAndInit() has been called. The friends may not have been fetched yet.
    bool isInitialized() const { return initialized_; }

    void parseSignInMessage(const protocol::SignInOkMessage& message);

    /// Fetches the first page of a friend list such as "friends". The callback gets the list's entries, or nothing
    /// after a network error. If the answer is not JSON, or if another player has logged in, the callback is not called.
    void requestList(const std::string& list, const std::string& fields,
        const Callback<const std::optional<std::vector<Value>>&>& callback);

    /// Prompts for the friends permission. `onSuccess` runs once the player has granted it and the friends have been
    /// fetched. If the permission was granted earlier, there is no prompt and `onSuccess` is not called.
    void askFriendsPermittion(const Callback<>& onSuccess);

    /// The friends who have the game, as last fetched. Unlike bingoInstalledFriends(), this list survives clear().
    const FacebookFriends& allActualFriends() const { return allActualFriends_; }
    /// The friends who have the game.
    const FacebookFriends& bingoInstalledFriends() const { return bingoInstalledFriends_; }
    /// The friends who have the game, except those whose gift queue the server reports as full.
    const FacebookFriends& bingoInstalledFriendsWithoutFullQueue() const { return withoutFullQueue_; }
    bool hasAnyFriends() const { return !bingoInstalledFriends_.empty() || !inviteableFriends_.empty(); }

    // The friends who can be invited, and the invitations and gifts that the player has sent. A friend without the game
    // is identified by an invitation token instead of an id. The invitations are in two lists: uniqueInvitedPlayers()
    // has those that the server reported at the last sign-in, alreadyInvitedTokens() those sent since then.
    FacebookFriends& inviteableFriends() { return inviteableFriends_; }
    std::vector<FacebookIdAndTimestamp>& uniqueInvitedPlayers() { return uniqueInvitedPlayers_; }
    std::vector<FacebookIdAndTimestamp>& uniqueGiftedPlayers() { return uniqueGiftedPlayers_; }
    std::set<std::string>& alreadyInvitedTokens() { return alreadyInvitedTokens_; }

    /// The names of the room types whose visit was posted on the network. Absent after clear().
    std::optional<std::vector<std::string>>& publishedVisitedRoomTypeNames()
    {
        return publishedVisitedRoomTypeNames_;
    }

    /// Whether a friend without the game has been invited since the last sign-in. Earlier invitations don't count.
    bool isNoAppFriendAlreadyInvited(const std::string& token) const
    {
        return alreadyInvitedTokens_.contains(token);
    }

    // `useAll` searches allActualFriends() instead of bingoInstalledFriends().
    /// Returns "Your friend" for an unknown id.
    std::string getFirstName(const std::string& facebookId, bool useAll = false) const;
    /// Returns an empty string for an unknown id.
    std::string getLastName(const std::string& facebookId, bool useAll = false) const;

    /// Whether the invitation link was shared within the last 8 hours.
    bool inviteSharingPosted() const;
    void setInviteSharingPosted(bool posted);

    // For the developer tools

    void debugInjectFakeFriends(int countWithoutApp, int countWithApp = 0);
    static void debugInjectFriends(FacebookFriends& list, int count);
    /// Returns a sample name. With `randomChars`, returns random characters instead: Latin ones, or Cyrillic ones if
    /// `latin` is false.
    static std::string debugGetStringUserName(bool randomChars = false, bool latin = true);

private:
    void requestFriends(const Callback<>& onComplete);
    void excludeFullQueues(const std::set<std::string>& fullQueueIds);
    const FacebookFriend* findFriend(const std::string& facebookId, bool useAll) const;

    bool initialized_ = false;
    FacebookFriends allActualFriends_, bingoInstalledFriends_, withoutFullQueue_, inviteableFriends_;
    std::vector<FacebookIdAndTimestamp> uniqueInvitedPlayers_, uniqueGiftedPlayers_;
    std::set<std::string> alreadyInvitedTokens_, fullQueueIds_;
    std::optional<std::vector<std::string>> publishedVisitedRoomTypeNames_;
    std::optional<std::int64_t> inviteSharingTime_; // server time in seconds
};
