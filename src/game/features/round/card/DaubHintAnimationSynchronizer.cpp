#include "game/features/round/card/DaubHintAnimationSynchronizer.h"

#include "game/assets/AnimationContainer.h"
#include "runtime/core/shared.h"

namespace {

constexpr double FRAMES_PER_SECOND = 24;

class BlinkingHints : public Object {
public:
    void add(AnimationContainer* clip)
    {
        if (playing_.empty() || playing_.front()->currentFrame() == 1)
            start(clip);
        else if (std::ranges::find(waiting_, clip, &Ref<AnimationContainer>::get) == waiting_.end())
            waiting_.emplace_back(clip);
    }

    void remove(AnimationContainer* clip)
    {
        const auto isIt = [clip](const Ref<AnimationContainer>& each) { return each == clip; };
        if (std::erase_if(playing_, isIt))
            clip->removeEventListener(
                AnimationContainer::EVENT_COMPLETE_TIMELINE, {this, &BlinkingHints::startWaitingClips});
        std::erase_if(waiting_, isIt);
        if (playing_.empty())
            startWaitingClips();
    }

    void clear()
    {
        waiting_.clear();
        while (!playing_.empty())
            remove(playing_.back());
    }

private:
    void start(AnimationContainer* clip)
    {
        clip->playTimeline("daub_hint", false, false, FRAMES_PER_SECOND, clip->repeatCount());
        clip->play();
        clip->addEventListener(
            AnimationContainer::EVENT_COMPLETE_TIMELINE, {this, &BlinkingHints::startWaitingClips});
        playing_.emplace_back(clip);
    }

    void startWaitingClips()
    {
        for (const Ref<AnimationContainer>& clip : std::exchange(waiting_, {}))
            start(clip);
    }

    std::vector<Ref<AnimationContainer>> playing_, waiting_;
};

}

void DaubHintAnimationSynchronizer::registerDaubHintSynchroneTarget(AnimationContainer* clip)
{
    shared<BlinkingHints>()->add(clip);
}

void DaubHintAnimationSynchronizer::unRegisterDaubHintSynchroneSource(AnimationContainer* clip)
{
    shared<BlinkingHints>()->remove(clip);
}

void DaubHintAnimationSynchronizer::clean()
{
    shared<BlinkingHints>()->clear();
}
