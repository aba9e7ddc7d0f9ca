// Selects friends, sends them gifts and invitations, and opens the dialogs for that.
#pragma once
#include "game/models/FacebookFriend.h"
#include "game/platform/FacebookDialogResponse.h"
#include "runtime/core/Callback.h"
#include "runtime/core/Resettable.h"
#include "runtime/core/shared.h"
#include "runtime/storage/Value.h"

class InboxDialog;
enum class InviteMode;

/// "The web page" is the social network's page in which the canvas edition of the game runs.
///
/// The sending operations call back exactly once, also after a refusal, a failure or a timeout. A friend counts as
/// gifted or invited only after success.
class FriendsManager : public Object {
public:
    /// Milliseconds until a friend can be sent another gift.
    static constexpr std::int64_t GIFT_INTERVAL = 23 * 60 * 60 * 1000;
    /// Milliseconds to wait for the player's answer in the web page's dialog. Gifts and invitations that the player
    /// confirms later still count as sent.
    static constexpr std::int64_t REQUEST_TIMEOUT = 60'000;

    /// Developer tool: gifts and invitations to generated friends succeed without the social network.
    static inline Resettable<bool> DEBUG_MODE{false};

    static FriendsManager* instance() { return shared<FriendsManager>(); }

    FriendsManager();

    /// Opens the inbox, unless it is already open or queued. Calls `onClose` when the inbox closes.
    void showInboxDialog(const Callback<>& onClose);
    /// Opens the dialog for sending gifts. If the game may not read the player's friends list yet, also asks the player
    /// for that permission.
    void showSendGiftsDialog(const Callback<>& onClose = {});
    void showInviteFriendsDialog(InviteMode mode, const Callback<>& onClose = {});

    FacebookFriends getAllFriendsEligibleForGift() const;
    /// Whether this friend can be sent a gift now.
    bool isGoodForGift(const std::string& facebookId) const;
    void selectOrDeselectAllPlayersAvailableForGift(bool select);
    bool isAllForGiftsFriendsDeselected() const;
    /// Sends one gift to each eligible friend among the ids.
    void sendGiftsToFriends(const Callback<>& callback, const std::vector<std::string>& facebookIds);

    FacebookFriends getAllFriendsEligibleForInvite() const;
    void selectOrDeselectAllPlayersAvailableForInvite(bool select);
    bool isAllInviteFriendsDeselected() const;
    /// Invites the selected eligible friends through the web page's dialog. Without that dialog, invites nobody; use
    /// shareInvitation() instead.
    void inviteFriends(const Callback<>& callback);
    /// Posts the invitation link to the player's feed.
    void shareInvitation(const Callback<>& callback);

    /// Whether gifts and invitations are sent through the web page's dialog. If not, the game server alone delivers the
    /// gifts, and the player can only share the invitation link.
    static bool usesPageDialogs();

    /// Whether the player has confirmed gifts or invitations that the server will learn of only after the next sign-in.
    bool hasUnreported() const { return !unreported_.empty(); }

private:
    void requestInviteableFriends();
    void showPermissionPrompt(const Callback<>& onAccept);
    /// Opens the web page's dialog for these recipients. Calls `onSent` only if the player confirms, and not before they are
    /// signed in. Calls `callback` in any case.
    void askPage(Value parameters, const std::vector<std::string>& recipients,
        const Callback<const FacebookDialogResponse&>& onSent, const Callback<>& callback);
    /// Reports the gifts to the server, except to friends who already count as gifted. If no player is signed in, they don't
    /// count as sent.
    void sendGifts(FacebookDialogResponse request);
    void sendUnreported();

    Weak<InboxDialog> inbox_;
    std::vector<Callback<>> unreported_; // send what the player has confirmed while the game was offline
};
