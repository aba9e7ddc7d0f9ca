/*
 * Plays one cat animation and removes the cat afterwards. A walking cat ends when its movement
 * tween arrives, and the other kinds end with their timeline. hide() shortens either way, and each
 * path leads to release().
 */
#include "game/features/quests/QuestCat.h"

namespace {

// Indexed by Kind, so the order must match the enum.
constexpr std::array TIMELINES{"cat_walk", "cat_face", "cat_arm", "cat_popup", "cat_pointing"};
constexpr double FPS = 60, HURRIED_FPS = 120;
constexpr double WALK_SPEED = 200; // stage units per second
constexpr int POPUP_RETREAT_FRAME = 189;

}

QuestCat::QuestCat(Kind kind) : AnimationContainer(MovieClipAsset::PackCommon()), kind_(kind)
{
    playTimeline(TIMELINES[std::size_t(kind)], true, true, FPS);
    // A walking cat must outlast its timeline, because the walk decides when it ends.
    dispatchOnCompleteTimeline = kind != Kind::walk;
    addEventListener(EVENT_COMPLETE_TIMELINE, {this, &QuestCat::release});
}

std::vector<QuestCat*> QuestCat::childrenOf(const View* view)
{
    std::vector<QuestCat*> cats;
    for (const Ref<View>& child : view->children())
        if (auto* cat = dynamic_cast<QuestCat*>(child.get()))
            cats.push_back(cat);
    return cats;
}

double QuestCat::walkTo(double x)
{
    walkTarget_ = x;
    // A distance of 300 at a speed of 200 takes 1.5 seconds.
    const double seconds = std::abs(x - this->x()) / WALK_SPEED;
    animationClock.tween(this, seconds).to(X, x).onComplete({this, &QuestCat::release});
    return seconds;
}

void QuestCat::bounceCard(double distance)
{
    // The cat must already be a child of the card. Both tweens are created now, before the card
    // moves, so the second one returns to the original y.
    View* card = parent();
    bounceTweens_ = {animationClock.tween(card, 0.3, Ease::in).to(Y, card->y() + distance).after(0.1).id(),
        animationClock.tween(card, 0.6, Ease::outBack).to(Y, card->y()).after(3.5).id()};
}

void QuestCat::hide(bool hardHide)
{
    // This flag is also what isLeaving() reads.
    setTouchable(false);
    animationClock.removeTweens(this);
    if (kind_ == Kind::popup) {
        // These tweens belong to the card, so removeTweens() on the cat does not stop them. The
        // card stays where it is at that moment, and the caller has to realign it.
        for (const ClockId tween : bounceTweens_)
            animationClock.cancel(tween);
        playTimeline(currentTimelineID(), true, true, HURRIED_FPS);
        // Skips to the retreat. The cat is released when the timeline completes.
        goToAndPlay(POPUP_RETREAT_FRAME);
    } else if (kind_ == Kind::walk) {
        callClipMethod([](GAFClipWrapper& clip) { clip.setFramesPerSecond(HURRIED_FPS); });
        // Covers the rest of the way in a fixed time, replacing the walk removed above.
        animationClock.tween(this, hardHide ? 0.1 : 0.3)
            .to(X, walkTarget_)
            .onComplete({this, &QuestCat::release});
    } else {
        animationClock.tween(this, 0.1).to(SCALE_X, 0).onComplete({this, &QuestCat::release});
    }
}

void QuestCat::release()
{
    stop();
    dispose();
    destroy();
}
