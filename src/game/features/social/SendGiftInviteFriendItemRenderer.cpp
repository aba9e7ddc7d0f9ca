#include "game/features/social/SendGiftInviteFriendItemRenderer.h"

#include "game/core/LayoutHelper.h"
#include "game/core/devicePixelRatio.h"
#include "game/models/FacebookFriend.h"
#include "game/platform/PlatformServices.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/widgets/XImage.h"
#include "runtime/core/Clock.h"
#include "runtime/core/Timers.h"
#include "runtime/core/time.h"

namespace {

constexpr double AVATAR_X = 12, TEXT_WIDTH = 208, CHECK_BOX_FROM_RIGHT = 42;
constexpr std::int64_t LOAD_INTERVAL = 500; // milliseconds

}

SendGiftInviteFriendItemRenderer::SendGiftInviteFriendItemRenderer(
    double width, double height, const std::string& label, bool isSendGifts)
    : FriendRowBase(width, height, AVATAR_X, TEXT_WIDTH, label)
{
    if (!isSendGifts && !PlatformServices::isCanvas())
        return;
    const auto addAtCheckBox = [&](std::string_view texture) {
        Image* image = addChild(UIConstructor::icon(texture));
        image->centerPivot();
        image->setPosition(width - CHECK_BOX_FROM_RIGHT * pxScale(), middleY());
        return image;
    };
    addAtCheckBox("controls/check_inbox/check_box");
    checkMark_ = addAtCheckBox("controls/check_inbox/checkmark");
    checkMark_->setAlpha(0);
}

SendGiftInviteFriendItemRenderer::~SendGiftInviteFriendItemRenderer() = default;

void SendGiftInviteFriendItemRenderer::draw()
{
    if (!isInvalid(DATA))
        return;
    const auto* person = dataAs<FacebookFriend>();
    avatar()->setVisible(person);
    showName(person ? person->firstName : "", !person || person->isFirstNameLatinChars());
    showCheckMark(person && person->selected);
    setAvatarImage();
}

void SendGiftInviteFriendItemRenderer::showCheckMark(bool selected)
{
    if (!checkMark_)
        return;
    animationClock.removeTweens(checkMark_);
    if (selected || !data()) {
        checkMark_->setAlpha(0);
        checkMark_->setScaleY(0);
    }
    animationClock.tween(checkMark_, 0.3, Ease::outBack).to(ALPHA, selected).to(SCALE_Y, selected);
}

// Throttled, so that a fast scroll does not start a download for every friend that passes.
void SendGiftInviteFriendItemRenderer::setAvatarImage()
{
    const auto* person = dataAs<FacebookFriend>();
    if (!person)
        return;
    const std::string url = person->pictureURL();
    if (url == avatar()->imageURL())
        return;
    if (url.empty() || XImage::hasInCache(url))
        return avatar()->setImageURL(url);
    const bool mayLoad = !lastLoadTime_ || uptime() - *lastLoadTime_ >= LOAD_INTERVAL;
    avatar()->setImageURL(mayLoad ? url : "");
    if (!mayLoad)
        return;
    lastLoadTime_ = uptime();
    timers.once(LOAD_INTERVAL + 10, {this, &SendGiftInviteFriendItemRenderer::setAvatarImage});
}

bool SendGiftInviteFriendItemRenderer::hasStrayed(Point position) const
{
    const Rect row = boundsIn(nullptr);
    const double aside = MAX_DRAG_DIST * devicePixelRatio();
    return std::abs(position.x - *pressX_) > aside || position.y < row.y - aside
        || position.y > row.bottom() + aside;
}

void SendGiftInviteFriendItemRenderer::touched(const Touches& touches)
{
    const Touch& touch = touches.changed();
    if (!touch.on(this))
        return;
    if (touch.phase == TouchPhase::began)
        pressX_ = touch.position.x;
    else if (pressX_ && (touch.cancelled || hasStrayed(touch.position)))
        pressX_.reset();
    auto* person = dataAs<FacebookFriend>();
    if (touch.phase != TouchPhase::ended || !std::exchange(pressX_, std::nullopt) || !person)
        return;
    person->selected = !person->selected;
    invalidate(DATA);
    dispatchEvent(EVENT_CHECKBOX_CHANGE, person->selected, true);
}
