// Lets the player send free gifts to the friends who have the game.
#pragma once
#include "game/features/social/FriendPickerDialog.h"

class SendGiftsDialog : public FriendPickerDialog {
public:
    SendGiftsDialog();

    void resize() override;

protected:
    void initialize() override;
    void handler_bottomButton() override;
    void selectAllFriends(bool select) override;
    bool areAllFriendsDeselected() const override;

private:
    void reloadFriends();
    void refresh(bool animated);
    void onSent();

    FacebookFriends friends_;
};
