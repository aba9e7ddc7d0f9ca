/*
 * Shows one timeline of a bundle at a time through a clip borrowed from the bundle's pool.
 * setAsset(), playTimeline() and stageChanged() decide when a clip is needed, and addClipAndPlay()
 * swaps it in, applies the settings and runs the queued calls. The clip's COMPLETE event returns
 * to onClipComplete(), which counts down the repeats. Frame-range cycles work through events
 * placed on the range's last frame, with their progress held in a list shared by all containers.
 */
#include "game/assets/AnimationContainer.h"

#include "game/logging/sosTrace.h"
#include "runtime/core/shared.h"

namespace {

struct CyclingProperties {
    int startFrame = 0;
    int finishFrame = 0;
    int count = 0;
    bool removeCycleOnFinish = false;
    // Jumps back made so far in the current pass. It is compared with count each time finishFrame
    // is reached.
    int counter = 0;
};

struct CyclingList : Object {
    std::map<std::string, CyclingProperties> cycles;
};

auto& cyclingList()
{
    return shared<CyclingList>()->cycles;
}

std::string cycleEvent(const std::string& id, const CyclingProperties& cycle)
{
    // Adding and removing a cycle must produce the same name, so both build it here from the
    // stored frames. Id "spin" with frames 10 to 20 gives "spin_animationEventCycle1020".
    return id + "_animationEventCycle" + std::to_string(cycle.startFrame) + std::to_string(cycle.finishFrame);
}

}

AnimationContainer::AnimationContainer(
    MovieClipAsset* asset, bool loop, bool forceAddClip, std::string timelineID)
    : currentTimelineID_(std::move(timelineID))
{
    setAsset(asset);
    // The repeat count must be set before the clip is created below, because addClipAndPlay()
    // requests the clip from the pool according to it.
    setRepeatCount(loop ? 0 : 1);
    if (forceAddClip) {
        needToAddClip_ = false;
        addClipAndPlay(false);
    }
}

void AnimationContainer::setAsset(MovieClipAsset* asset)
{
    if (asset == asset_)
        return;
    removeCurrentClip();
    asset_ = asset;
    if (!asset) {
        currentTimelineID_.clear();
        methodStorage_.clear();
        return;
    }
    // A timeline id that is already set survives a change of bundle, as do the queued calls. Only
    // a null asset clears both.
    if (currentTimelineID_.empty())
        currentTimelineID_ = MovieClipAsset::DEFAULT_TIMELINE;
    if (stage())
        addClipAndPlay();
    else
        needToAddClip_ = true;
}

void AnimationContainer::stageChanged(bool shown)
{
    Control::stageChanged(shown);
    // The flag is cleared as it is read, so returning to the stage later reuses the existing clip,
    // which only left the clock meanwhile.
    if (shown && std::exchange(needToAddClip_, false))
        addClipAndPlay();
    if (currentClip_ && shown)
        currentClip_->joinClock();
    else if (currentClip_)
        currentClip_->leaveClock();
}

void AnimationContainer::playTimeline(
    std::string timelineID, bool forceReset, bool loop, double fps, int repeatCount)
{
    if (!asset_)
        return;
    if (timelineID.empty())
        timelineID = MovieClipAsset::DEFAULT_TIMELINE;
    // These two steps also apply when the timeline is already current: queued calls are dropped
    // and the running clip gets the new repeat setting. The early return below skips fps and
    // leaves needToAddClip_ alone, so a clip still waiting for the stage is created there.
    methodStorage_.clear();
    setRepeatCount(loop ? 0 : repeatCount);
    if (timelineID == currentTimelineID_ && !forceReset)
        return;
    currentTimelineID_ = std::move(timelineID);
    fps_ = fps;
    needToAddClip_ = false;
    addClipAndPlay();
}

void AnimationContainer::addClipAndPlay(bool play)
{
    removeCurrentClip();
    if (!asset_)
        return;
    currentClip_ = asset_->getFromPool(currentTimelineID_, repeatCount_ == 0);
    if (!currentClip_) {
        sosTrace("No clip found with linkage id " + currentTimelineID_ + " in asset " + asset_->toString(),
            SOSLog::WARNING);
        timelineBounds_ = Rect();
        return;
    }
    // The clip loops for every count except 1, since for a count such as 3 it must start again by
    // itself while onClipComplete() counts the passes.
    currentClip_->setLoop(repeatCount_ != 1);
    if (fps_ != -1)
        currentClip_->setFramesPerSecond(fps_);
    addChild(currentClip_);
    if (stage())
        currentClip_->joinClock();
    if (play)
        currentClip_->play();
    // Queued calls run after play(), so a queued goToAndStop() has the last word and the clip
    // doesn't run on.
    for (const ClipMethod& method : std::exchange(methodStorage_, {}))
        method(*currentClip_);
    const Rect& bounds = currentClip_->timeline()->bounds;
    timelineBounds_ = bounds;
    // The size reaches from the container's origin to the far edge of the bounds: x 10 and width
    // 100 give a width of 110.
    setSizeInternal(bounds.x + bounds.width, bounds.y + bounds.height);
    currentClip_->addEventListener(COMPLETE, {this, &AnimationContainer::onClipComplete});
}

void AnimationContainer::removeCurrentClip()
{
    if (!currentClip_)
        return;
    // The member is cleared first, while the local reference keeps the clip alive until it is
    // detached, off the clock and back in the pool.
    const Ref<GAFClipWrapper> clip = std::exchange(currentClip_, nullptr);
    clip->removeFromParent();
    clip->leaveClock();
    clip->returnToPool();
    timelineBounds_ = Rect();
}

Rect AnimationContainer::getClipBounds() const
{
    // Only a container that has never tried to create or remove a clip gets here with nullopt. A
    // missing timeline stores an empty Rect and logs no warning here.
    if (!timelineBounds_)
        sosTrace("getClipBounds was forced to revert to new rect generation for "
                + (asset_ ? asset_->toString() : "null"),
            SOSLog::WARNING);
    return timelineBounds_.value_or(Rect());
}

void AnimationContainer::setRepeatCount(int count)
{
    repeatCount_ = count;
    if (currentClip_)
        currentClip_->setLoop(count != 1);
}

void AnimationContainer::onClipComplete()
{
    // With a count of 3, the first two completions lower it to 2 and 1, and the third reaches 0.
    // The countdown doesn't touch the clip's loop setting, so the clip must be stopped explicitly.
    // COMPLETE goes out last, so a listener can start another timeline without later code here
    // disturbing it. A count of 0 never enters this branch.
    if (repeatCount_ > 0 && --repeatCount_ == 0) {
        setRepeatCount(1);
        currentClip_->stop();
        dispatchEvent(COMPLETE);
    } else if (dispatchOnCompleteTimeline) {
        dispatchEvent(EVENT_COMPLETE_TIMELINE);
    }
}

void AnimationContainer::callClipMethod(const ClipMethod& method)
{
    if (!asset_ || !asset_->loaded())
        return;
    if (currentClip_)
        method(*currentClip_);
    else
        methodStorage_.push_back(method);
}

void AnimationContainer::play(bool applyToAllChildren)
{
    callClipMethod([applyToAllChildren](GAFClipWrapper& clip) { clip.play(applyToAllChildren); });
}

void AnimationContainer::stop(bool applyToAllChildren)
{
    callClipMethod([applyToAllChildren](GAFClipWrapper& clip) { clip.stop(applyToAllChildren); });
}

void AnimationContainer::goToAndPlay(int frame)
{
    callClipMethod([frame](GAFClipWrapper& clip) { clip.gotoAndPlay(frame); });
}

void AnimationContainer::goToAndStop(int frame)
{
    callClipMethod([frame](GAFClipWrapper& clip) { clip.gotoAndStop(frame); });
}

void AnimationContainer::goToAndPlay(const std::string& sequence)
{
    // The string is captured by value because a queued call may run after the caller's string is
    // gone.
    callClipMethod([sequence](GAFClipWrapper& clip) { clip.gotoAndPlay(sequence); });
}

void AnimationContainer::goToAndStop(const std::string& sequence)
{
    callClipMethod([sequence](GAFClipWrapper& clip) { clip.gotoAndStop(sequence); });
}

void AnimationContainer::playSequence(const std::string& id, bool play)
{
    if (play)
        callClipMethod([id](GAFClipWrapper& clip) { clip.playSequence(id); });
    else
        goToAndStop(id);
}

void AnimationContainer::clearSequence(const std::string& id)
{
    callClipMethod([id](GAFClipWrapper& clip) { clip.clearAnimationSequence(id); });
}

void AnimationContainer::addEventOnFrame(int frame, const std::string& event, const std::string& data)
{
    if (currentClip_)
        currentClip_->addEventOnFrame(frame, event, data);
}

void AnimationContainer::removeEventOnFrame(int frame, const std::string& event)
{
    if (currentClip_)
        currentClip_->removeEventOnFrame(frame, event);
}

void AnimationContainer::addAnimationSequence(const std::string& id, int startFrame, int endFrame)
{
    if (currentClip_)
        currentClip_->addAnimationSequence(id, startFrame, endFrame);
}

void AnimationContainer::setReverse(bool reverse)
{
    if (currentClip_)
        currentClip_->setReverse(reverse);
}

double AnimationContainer::cycle(
    const std::string& id, int startFrame, int finishFrame, int count, bool removeCycleOnFinish)
{
    removeCycle(id); // the previous cycle with this id may not have finished
    // Assigning a new record also resets the counter to 0. A clip must already exist, because the
    // frame event below is not queued as the listener is.
    const CyclingProperties& cycle =
        cyclingList()[id] = {startFrame, finishFrame, count, removeCycleOnFinish};
    const std::string event = cycleEvent(id, cycle);
    addEventOnFrame(finishFrame, event, id);
    addClipEventListener(Clip::frameEvent(event), {this, &AnimationContainer::onCycle});
    return count * (finishFrame - startFrame) / fps_;
}

void AnimationContainer::onCycle(const std::string& id)
{
    const auto found = cyclingList().find(id);
    if (found == cyclingList().end())
        return;
    CyclingProperties& cycle = found->second;
    // For frames 10 to 20 and a count of 2, the first two arrivals at frame 20 jump back to 10, so
    // the range plays three times. The third arrival lets the clip play on, and resetting the
    // counter makes the next pass repeat the range again.
    if (cycle.counter < cycle.count) {
        ++cycle.counter;
        goToAndPlay(cycle.startFrame);
    } else if (cycle.removeCycleOnFinish) {
        removeCycle(id);
    } else {
        cycle.counter = 0;
    }
}

void AnimationContainer::removeCycle(const std::string& id)
{
    const auto found = cyclingList().find(id);
    if (found == cyclingList().end())
        return;
    // The name and the frame come from the stored record, so it is erased last.
    const std::string event = cycleEvent(id, found->second);
    removeClipEventListener(Clip::frameEvent(event), {this, &AnimationContainer::onCycle});
    removeEventOnFrame(found->second.finishFrame, event);
    cyclingList().erase(found);
}

void AnimationContainer::dispose()
{
    // The clip goes back to the pool first, so it is no longer a child when the base class
    // disposes of the container.
    removeCurrentClip();
    data.reset();
    Control::dispose();
}
