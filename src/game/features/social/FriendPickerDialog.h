// A dialog with a two-column list of friends, which the player selects one by one or all at once.
#pragma once
#include "game/features/social/SocialDialog.h"
#include "game/models/FacebookFriend.h"

class Button;
class List;

class FriendPickerDialog : public SocialDialog {
public:
    ~FriendPickerDialog() override;

    List* list() const { return list_; }
    Button* selectAllButton() const { return selectAllButton_; }
    XTextField* selectAllLabel() const { return selectAllLabel_; }
    /// Shows how many friends have already got a gift or an invitation, such as "2 OUT OF 13".
    XTextField* progressText() const { return progressText_; }

protected:
    using SocialDialog::SocialDialog;

    /// Adds the list, the progress text and the select-all control, and applies the initial selection.
    /// `rowLabel` is the text under each friend's name. `isSendGifts` is true for sending gifts and false for
    /// invitations.
    void addPicker(const std::string& rowLabel, bool isSendGifts);
    /// Places the list below a header of `headerHeight` design pixels. Returns the top of the header in stage units.
    double layOutPicker(double headerHeight);
    /// Replaces the list's friends and redraws every row.
    void showFriends(const FacebookFriends& friends);

    /// Call with true when a request is sent, and with false when the request has finished. During the
    /// request, the bottom button cannot be enabled. Afterwards it stays disabled until setBottomButtonEnabled(true) is
    /// called.
    void setSending(bool sending);
    void setBottomButtonEnabled(bool enabled);

    bool allSelected() const { return allSelected_; }
    virtual void selectAllFriends(bool select) = 0;
    virtual bool areAllFriendsDeselected() const = 0;

private:
    void addSelectAllControl();
    void setAllSelected(bool selected);
    void onSelectAllPressed();
    void onRowToggled();

    Ref<List> list_;
    Ref<Button> selectAllButton_;
    Ref<XTextField> selectAllLabel_, progressText_;
    Ref<View> underline_;
    bool allSelected_ = false;
    bool sending_ = false;
};
