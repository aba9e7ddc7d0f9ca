#include "game/features/social/InboxDialog.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/features/social/FriendsManager.h"
#include "game/features/social/InviteFriendsDialog.h"
#include "game/features/social/MessageContainer.h"
#include "game/features/social/ShowInboxDialog.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/ui/bars/Scale9ProgressBar.h"
#include "runtime/core/Clock.h"

namespace {

constexpr int MINIMUM_ROWS = 5;
constexpr double HINT_WIDTH = 430, COUNTDOWN_HEIGHT = 80;
constexpr std::ptrdiff_t RETURN_BATCH = 50;

struct Texts {
    const char *hint, *button;
};

/// Indexed by InboxDialog::State.
constexpr Texts TEXTS[]{
    {"", Constants::BTN_OK},
    {Constants::INBOX_COME_BACK_LATER, Constants::BTN_OK},
    {Constants::INBOX_NO_MORE_GIFTS_SEND_GET, Constants::SEND_GET},
    {Constants::INBOX_INVITE_MORE_FRIENDS, Constants::INVITE_BUTTON_TITLE},
    {Constants::INBOX_NO_MORE_GIFTS_PLAY_NOW, Constants::PLAY_NOW},
};

GiftsModel* gifts()
{
    return gameManager()->giftsModel();
}

FriendsManager* friends()
{
    return FriendsManager::instance();
}

/// Sends one batch after the other, also after the dialog has closed.
void sendReturnGifts(const std::vector<std::string>& ids, const Callback<>& onSent)
{
    if (ids.empty())
        return onSent();
    const auto batchEnd = ids.begin() + std::min(RETURN_BATCH, std::ssize(ids));
    const Callback<> sendRest(
        friends(), [rest = std::vector(batchEnd, ids.end()), onSent] { sendReturnGifts(rest, onSent); });
    friends()->sendGiftsToFriends(sendRest, std::vector(ids.begin(), batchEnd));
}

}

InboxDialog::InboxDialog() : SocialDialog(DialogProperties::INBOX) { }

InboxDialog::~InboxDialog() = default;

InboxDialog::State InboxDialog::chooseState()
{
    if (!gifts()->getUncollectedGifts().empty())
        return State::list;
    // If no acceptance cycle is running (see GiftsModel), there is nothing to count down. The remaining gifts were
    // accepted in an earlier inbox and only need to be credited.
    if (gifts()->availableToAccept() > 0)
        return gifts()->timeToWaitForNextGift() > 0 || gifts()->limitReached() ? State::limit : State::list;
    if (!friends()->getAllFriendsEligibleForGift().empty())
        return State::sendGifts;
    return friends()->getAllFriendsEligibleForInvite().empty() ? State::playNow : State::invite;
}

std::string InboxDialog::bottomButtonTitle() const
{
    return TEXTS[int(state_)].button;
}

void InboxDialog::initialize()
{
    state_ = chooseState();
    SocialDialog::initialize();
    if (state_ == State::list)
        addList();
    else
        addHint();
}

void InboxDialog::addList()
{
    const IncomingGifts uncollectedGifts = gifts()->getUncollectedGifts();
    totalGiftsInThisCollectPhase_ = uncollectedGifts.size() + gifts()->provisionallyAcceptedGifts().size();
    messageContainer_ = content()->addChild(make<MessageContainer>(LIST_WIDTH * pxScale(), 0));
    messageContainer_->setUncollectedGifts(uncollectedGifts);
    messageContainer_->addEventListener(
        MessageContainer::GIFT_TRIGGERED, {this, &InboxDialog::onGiftTriggered});
    updateProgress();
}

void InboxDialog::addHint()
{
    progress()->setVisible(false);
    cat_ = addCat();
    showCat(cat_, true);
    hint_ = content()->addChild(
        makeText(TEXTS[int(state_)].hint, XTextFieldStyle::getChateaudeGarage(32), HINT_WIDTH, 0, 6));
    hint_->setHtml(true);
    if (state_ != State::limit)
        return;
    XTextFieldStyle style = XTextFieldStyle::getChateaudeGarage(48);
    style.evenDigits = true;
    countdown_ = content()->addChild(makeText("", style, HINT_WIDTH, COUNTDOWN_HEIGHT));
    countdownCall_ = animationClock.everyFrame({this, &InboxDialog::updateCountdown});
}

void InboxDialog::resize()
{
    SocialDialog::resize();
    if (state_ == State::list)
        return progress()->setY(layOutList(messageContainer_, BAR_HEIGHT, MINIMUM_ROWS));
    const Point centre = layOutMessage(cat_);
    const double height = hint_->height() + (countdown_ ? countdown_->height() : 0);
    hint_->setPosition(centre.x - hint_->width() / 2, centre.y - height / 2);
    if (countdown_)
        countdown_->setPosition(hint_->x(), hint_->y() + hint_->height());
}

void InboxDialog::updateCountdown()
{
    const std::int64_t left = gifts()->timeToWaitForNextGift();
    // At exactly 0 the limit still holds, and a new inbox would have nothing to list.
    if (left > 0 || gifts()->limitReached())
        return countdown_->setText(
            StringUtils::formatTime(std::int32_t(left / 1000), "{1}:{2}:{3}", true, true, true));
    close();
    make<ShowInboxDialog>(ShowInboxDialog::TYPE_ON_BUTTON_PRESS)->execute();
}

void InboxDialog::updateProgress()
{
    progress()->animateValues(
        ratio(gifts()->provisionallyAcceptedGifts().size(), totalGiftsInThisCollectPhase_), 0.3);
}

void InboxDialog::onGiftTriggered(const Ref<IncomingGiftData>& gift)
{
    gifts()->addToProvisionallyAcceptedGifts(gift);
    updateProgress();
    if (!opening_ && gifts()->provisionallyAcceptedGifts().size() >= totalGiftsInThisCollectPhase_)
        openGifts(true);
}

void InboxDialog::openGifts(bool closeAfterwards)
{
    opening_ = true;
    std::vector<std::string> toGiftFacebookIDs;
    for (const Ref<IncomingGiftData>& gift : gifts()->provisionallyAcceptedGifts())
        if (!gift->cancelled && friends()->isGoodForGift(gift->senderID))
            toGiftFacebookIDs.push_back(gift->senderID);
    gifts()->collectAcceptedInSessionGifts();
    sendReturnGifts(
        toGiftFacebookIDs, closeAfterwards ? Callback<>(this, &InboxDialog::close) : Callback<>());
    bottomButton()->setEnabled(false);
}

void InboxDialog::handler_closeButton()
{
    if (isClosing())
        return;
    if (gifts()->provisionallyAcceptedGifts().empty())
        close();
    else
        openGifts(true);
}

void InboxDialog::handler_bottomButton()
{
    if (isClosing())
        return;
    if (!gifts()->provisionallyAcceptedGifts().empty())
        openGifts(false);
    close();
    if (state_ == State::invite)
        friends()->showInviteFriendsDialog(InviteFriendsDialog::MODE_FREE_CASH);
    else if (state_ == State::sendGifts
        || (state_ == State::limit && !friends()->getAllFriendsEligibleForGift().empty()))
        friends()->showSendGiftsDialog();
}

void InboxDialog::close()
{
    if (isClosing())
        return;
    animationClock.cancel(countdownCall_);
    if (content())
        content()->setTouchable(false);
    SocialDialog::close();
    make<UpdateLobbyBarsTrueValue>(0.4)->execute();
    if (state_ == State::list)
        friends()->showSendGiftsDialog();
}
