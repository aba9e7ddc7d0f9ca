// Selects friends, sends them gifts and invitations, and opens the dialogs for that.
#pragma once
#include "game/models/FacebookFriend.h"
#include "game/platform/FacebookDialogResponse.h"
#include "runtime/core/Callback.h"
#include "runtime/core/Resettable.h"
#include "runtime/core/shared.h"
#include "runtime/storage/Value.h"

class InboxDialog;

/// "The web page" is the social network's page in which the canvas edition of the game runs.
///
/// The sending operations call back exactly once, also after a refusal, a failure or a timeout. A friend counts as
/// gifted or invited only after success.
class FriendsManager : public Object {
public:
    /// Milliseconds until a friend can be sent another gift.
    static constexpr std::int64_t GIFT_INTERVAL = 23 * 60 * 60 * 1000;
    /// Milliseconds to wait for the web page's request dialog. A later answer is still recorded.
    static constexpr std::int64_t REQUEST_TIMEOUT = 60'000;

    /// Lets gifts and invitations succeed without the social network, for generated friends.
    static inline Resettable<bool> DEBUG_MODE{false};

    static FriendsManager* instance() { return shared<FriendsManager>(); }

    FriendsManager();

    /// Opens the inbox. If one is already open or queued, opens no other and calls `onClose` when that one
    /// closes.
    void showInboxDialog(const Callback<>& onClose);
    /// Also asks for permission to read the player's friends list if it is missing.
    void showSendGiftsDialog(const Callback<>& onClose = {});
    /// `mode` is one of InviteFriendsDialog's modes.
    void showInviteFriendsDialog(int mode, const Callback<>& onClose = {});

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
    /// Invites the selected eligible friends through the web page.
    void inviteFriends(const Callback<>& callback);
    /// Posts the invitation link to the player's feed.
    void shareInvitation(const Callback<>& callback);

    /// Whether requests to chosen friends go through the web page's dialog.
    static bool usesPageDialogs();

private:
    void requestInviteableFriends();
    void showPermissionPrompt(const Callback<>& onAccept);
    void askPage(Value parameters, const std::vector<std::string>& recipients,
        const Callback<const FacebookDialogResponse&>& onSent, const Callback<>& callback);
    /// Returns false, and leaves the friends eligible, while no player is signed in.
    bool sendGifts(const FacebookDialogResponse& request);
    void onPageGiftsConfirmed(const FacebookDialogResponse& request);
    void sendUnreportedGifts();

    Weak<InboxDialog> inbox_;
    /// Gift requests that the web page delivered while the game was offline. They are sent to the server after
    /// the next sign-in.
    std::vector<FacebookDialogResponse> unreportedGifts_;
};
