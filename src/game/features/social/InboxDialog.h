// The inbox: lists the gifts that can be collected, or suggests what to do while there are none.
#pragma once
#include "game/features/social/SocialDialog.h"
#include "game/models/gifts/IncomingGiftData.h"

class MessageContainer;

/// Lists the gifts that were waiting when it opened. The player accepts each gift or throws it away. Accepting only
/// marks the gift. The marked gifts are credited when no gift is left in the list, or when the player presses the close
/// or bottom button. A tap on the backdrop closes the dialog without crediting the marked gifts. They stay marked, and
/// the next InboxDialog credits them together with the gifts that are marked there.
class InboxDialog : public SocialDialog {
public:
    enum class State {
        list, // lists the gifts
        limit, // asks the player to come back later, because they have collected the maximum
        // No gifts are waiting. Suggests to send some, to invite friends, or to play.
        sendGifts,
        invite,
        playNow,
    };

    InboxDialog();
    ~InboxDialog() override;

    State state() const { return state_; }

    void resize() override;
    void close() override;

protected:
    void initialize() override;
    void handler_closeButton() override;
    void handler_bottomButton() override;
    std::string bottomButtonTitle() const override;

private:
    static State chooseState();
    void addList();
    void addHint();
    void updateCountdown();
    void updateProgress();
    void onGiftTriggered(const Ref<IncomingGiftData>& gift);
    void openGifts(bool closeAfterwards);

    /// The gifts listed at first, plus those still marked from an earlier inbox.
    std::size_t totalGiftsInThisCollectPhase_ = 0;
    State state_ = State::list;
    bool opening_ = false; // the marked gifts are being credited
    Ref<MessageContainer> messageContainer_;
    Ref<AnimationContainer> cat_;
    Ref<XTextField> hint_, countdown_;
    ClockId countdownCall_ = 0;
};
