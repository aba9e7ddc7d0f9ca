/*
 * Moves a letter with a gift count in and out of the lobby and opens the inbox after a tap. show()
 * ends in sway(), which restarts itself until show() or hide() removes the tweens. While the
 * letter is on the stage, a callback in each frame keeps the count on the moving animation. A tap
 * only requests the gifts, and the inbox opens when the model reports the list.
 */
#include "game/features/lobby/InboxNotifyLetter.h"

#include "game/core/LayoutHelper.h"
#include "game/features/social/InboxDialog.h"
#include "game/features/social/ShowInboxDialog.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/net/ConnectionManager.h"
#include "game/ui/dialogs/DialogsManager.h"

namespace {

// Design pixels (720p)
constexpr Point center{138, 100};
/// The index of the animation part that the count label follows.
constexpr std::size_t countAnchor = 2;

}

InboxNotifyLetter::InboxNotifyLetter()
    : animation_(addChild(make<AnimationContainer>(MovieClipAsset::PackCommon(), true, true, "inbox_notify")))
    , countLabel_(addChild(make<XTextField>(0, 0, XTextFieldStyle::getWalrus(27))))
{
    setHandCursor(true);
    animation_->setPivot(center.x * pxScale(), center.y * pxScale());
    animation_->play();
    const double unit = gameUILayoutScale();
    setPosition(-150 * unit, 215 * unit);
}

void InboxNotifyLetter::stageChanged(bool shown)
{
    View::stageChanged(shown);
    if (shown) {
        following_ = animationClock.everyFrame({this, &InboxNotifyLetter::followAnchor});
        return followAnchor();
    }
    animationClock.cancel(following_);
    // A list that arrives after the letter has left the stage must no longer open the inbox.
    gameManager()->giftsModel()->removeEventListener(
        GiftsModel::GIFTS_DESERIALIZED, {this, &InboxNotifyLetter::openInbox});
}

void InboxNotifyLetter::setCountText(const std::string& text)
{
    countLabel_->setText(text);
    // The size of the text may have changed, and followAnchor() places the label by its centre.
    countLabel_->centerPivot();
}

void InboxNotifyLetter::followAnchor()
{
    const View* clip = animation_->currentClip();
    if (!clip || clip->children().size() <= countAnchor)
        return;
    const View& anchor = *clip->children()[countAnchor];
    const Rect area = anchor.boundsIn(this);
    countLabel_->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    countLabel_->setScale(anchor.scaleX());
}

// Animation

Point InboxNotifyLetter::restingPosition() const
{
    const double unit = pxScale() * scaleX();
    return {(layoutHelper()->isIPhoneXOrientationRight() ? 165 : 150) * unit, 215 * unit};
}

void InboxNotifyLetter::show(bool fast)
{
    const Point rest = restingPosition();
    // Ends a sway or a hide() in progress, which would move the same properties.
    animationClock.removeTweens(this);
    animationClock.tween(this, fast ? 0.3 : 2)
        .to(X, rest.x)
        .to(Y, rest.y)
        .to(ROTATION, 0.0698)
        .onComplete({this, &InboxNotifyLetter::sway});
}

void InboxNotifyLetter::sway()
{
    const Point rest = restingPosition();
    const double unit = pxScale() * scaleX();
    // With a unit of 1 and a rest at (150, 215), the three legs go to (162, 190), to (138, 190)
    // and back. The rest is worked out anew in each round, so a change of scale or orientation
    // takes effect in the next one.
    animationClock.tween(this, 0.6)
        .to(X, rest.x + 12 * unit)
        .to(Y, rest.y - 25 * unit)
        .to(ROTATION, 0.0873)
        .then(0.6)
        .to(X, rest.x - 12 * unit)
        .to(ROTATION, 0)
        .then(0.6)
        .to(X, rest.x)
        .to(Y, rest.y)
        .to(ROTATION, -0.0873)
        .onComplete({this, &InboxNotifyLetter::sway});
}

void InboxNotifyLetter::hide(bool fast, const Callback<>& onHidden)
{
    animationClock.removeTweens(this);
    animationClock.tween(this, fast ? 0.6 : 1)
        .to(X, -150 * pxScale() * scaleX())
        .to(ROTATION, -0.1047)
        .onComplete(onHidden);
}

// Input

void InboxNotifyLetter::touched(const Touches& touches)
{
    const Touch& touch = touches.changed();
    if (touch.phase == TouchPhase::ended && touch.on(this) && !touch.cancelled)
        requestGifts();
}

void InboxNotifyLetter::requestGifts()
{
    // With the inbox open, busy_ stays untouched. Otherwise the exchange sets it and tells whether
    // it was already set.
    if (DialogsManager::instance()->getDialogByClassInDialogList<InboxDialog>() || std::exchange(busy_, true))
        return;
    // Listening starts before the request, so the answer cannot be missed.
    gameManager()->giftsModel()->addEventListener(
        GiftsModel::GIFTS_DESERIALIZED, {this, &InboxNotifyLetter::openInbox});
    ConnectionManager::instance()->sendRequestIncomingItemsMessage();
    // If no answer comes, another tap can try again after a second.
    animationClock.delayedCall(1, {this, [this] { busy_ = false; }});
}

void InboxNotifyLetter::openInbox()
{
    busy_ = false;
    // Otherwise each later list of gifts would open the inbox again.
    gameManager()->giftsModel()->removeEventListener(
        GiftsModel::GIFTS_DESERIALIZED, {this, &InboxNotifyLetter::openInbox});
    make<ShowInboxDialog>(ShowInboxDialog::TYPE_ON_NOTIFY)->execute();
}
