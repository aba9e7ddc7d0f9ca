#include "game/features/tutorial/TutorialHand.h"

#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"

TutorialHand::TutorialHand() : AnimationContainer(MovieClipAsset::PackBase())
{
    constexpr Point fingertip{118, 47};
    setPivot(fingertip.x * pxScale(), fingertip.y * pxScale());
    setTouchable(false);
    addEventListener(COMPLETE,
        {this, [this] { nextTap_ = animationClock.delayedCall(playDelay_, {this, &TutorialHand::tap}); }});
}

void TutorialHand::point(double playDelay)
{
    playDelay_ = playDelay;
    animationClock.cancel(nextTap_);
    tap();
}

void TutorialHand::tap()
{
    playTimeline("tutor_hand", true);
}
