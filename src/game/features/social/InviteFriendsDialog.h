// Asks the player to invite friends who do not have the game.
#pragma once
#include "game/features/social/FriendPickerDialog.h"

/// MODE_FREE_CASH presents invitations as a way to get free cash. Only the appearance differs.
enum class InviteMode { MODE_INVITE, MODE_FREE_CASH };

/// On the web page it invites the selected friends. Elsewhere it shares the invitation link.
class InviteFriendsDialog : public FriendPickerDialog {
public:
    using enum InviteMode;

    explicit InviteFriendsDialog(InviteMode mode = MODE_INVITE);
    ~InviteFriendsDialog() override;

    void resize() override;

    /// A progress bar shows how many friends have been invited. The hint is the line of text below the bar. When nobody
    /// is left to invite, the hint says so, and an animated cat replaces the list of friends.
    XTextField* hint() const { return hint_; }

protected:
    void initialize() override;
    void handler_bottomButton() override;
    std::string dialogTitle() const override;
    std::string bottomButtonTitle() const override;
    void selectAllFriends(bool select) override;
    bool areAllFriendsDeselected() const override;

private:
    void refresh(bool animated);
    void showEmptyState(bool animated);
    void layOutEmptyState(bool animated);
    void layOutListState();
    void onInvited();

    InviteMode mode_;
    bool isEmpty_ = false;
    Ref<XTextField> hint_;
    Ref<Image> hintIcon_; // a cash icon within the text of the hint
    Ref<Image> endIcon_; // a cash icon at the end of the progress bar
    Ref<Image> checkMark_; // beside the hint when all friends have been invited
    Ref<AnimationContainer> cat_;
};
