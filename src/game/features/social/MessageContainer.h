// The inbox's list of gifts. A handled gift leaves the list at once, while a copy of its row flies out.
#pragma once
#include "game/models/gifts/IncomingGiftData.h"
#include "runtime/controls/Control.h"

class InboxItemRenderer;
class List;

class MessageContainer : public Control {
public:
    /// The player has accepted a gift, or has thrown it away if IncomingGiftData::cancelled is set.
    static constexpr EventType<Ref<IncomingGiftData>> GIFT_TRIGGERED{"giftTriggered"};

    MessageContainer(double width, double height);
    ~MessageContainer() override;

    void setUncollectedGifts(const IncomingGifts& gifts);

    /// Accepts every gift in turn. In a long list, only some of the gifts are animated.
    void acceptAllGifts();

    List* list() const { return list_; }

protected:
    void draw() override;

private:
    /// Returns how long the copy of a row takes to fly out, in seconds.
    double positionTweenTime() const;
    /// Accepts the row's gift, or throws it away if `cancel` is set.
    void handleRow(InboxItemRenderer* row, bool cancel);
    void acceptFirstGift();
    void reportAndRemove(IncomingGiftData* gift);
    IncomingGiftData* firstGift() const;
    void flyOut(IncomingGiftData* gift, Point from, bool cancel);
    void onFlownOut(InboxItemRenderer* copy);

    Ref<List> list_;
    std::vector<Ref<InboxItemRenderer>> pool_; // unused row copies
    bool acceptingAllGifts_ = false;
    int giftSkip_ = 0; // how many gifts acceptAllGifts() accepts unanimated after each animated one
};
