// A row of the send-gifts and invite-friends dialogs. A tap selects or deselects its friend.
#pragma once
#include "game/features/social/FriendRowBase.h"

class Image;

/// Its data is a FacebookFriend.
class SendGiftInviteFriendItemRenderer : public FriendRowBase {
public:
    static constexpr double WIDTH = 372; // design pixels
    static constexpr double MAX_DRAG_DIST = 5; // stage units that a touch may move and still count as a tap

    /// The event bubbles. Its data is true if the friend is now selected.
    static constexpr EventType<bool> EVENT_CHECKBOX_CHANGE{"EVENT_CHECKBOX_CHANGE"};

    /// The size is in stage units. `label` is the text under the friend's name. `isSendGifts` is false for invitations,
    /// whose rows have a check box only in the canvas and standalone editions. In the mobile editions, a tap on an
    /// invitation row still changes the selection, but the row doesn't show it.
    SendGiftInviteFriendItemRenderer(
        double width, double height, const std::string& label, bool isSendGifts = false);
    ~SendGiftInviteFriendItemRenderer() override;

protected:
    void draw() override;
    void touched(const Touches& touches) override;

private:
    void showCheckMark(bool selected);
    void setAvatarImage();
    bool hasStrayed(Point position) const;

    Ref<Image> checkMark_; // null without a check box
    std::optional<std::int64_t> lastLoadTime_; // when the row last started to download an avatar
    std::optional<double> pressX_; // set while a touch can still become a tap
};
