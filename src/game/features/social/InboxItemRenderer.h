// A row of the inbox: who sent a gift and what it is worth, with buttons to accept it or throw it away.
#pragma once
#include "game/features/social/FriendRowBase.h"

class XButton;

/// Its data is an IncomingGiftData.
class InboxItemRenderer : public FriendRowBase {
public:
    static constexpr double WIDTH = 756; // design pixels

    // Dispatched when the player presses the accept button or the trash button. Both events bubble.
    static constexpr EventType<Ref<InboxItemRenderer>> ROW_ACCEPT_TRIGGER{"rowAcceptTrigger"};
    static constexpr EventType<Ref<InboxItemRenderer>> ROW_CANCEL_TRIGGER{"rowCancelTrigger"};

    /// The size is in stage units.
    InboxItemRenderer(double width, double height);
    ~InboxItemRenderer() override;

    XButton* acceptButton() const { return acceptButton_; }
    XButton* trashButton() const { return trashButton_; }

protected:
    void draw() override;

private:
    Ref<XTextField> amount_;
    Ref<XButton> acceptButton_, trashButton_;
};
