// The view that plays an animation from a bundle.
#pragma once
#include "game/assets/MovieClipAsset.h"
#include "runtime/controls/Control.h"

#include <any>

/// A bundle (MovieClipAsset) holds several timelines, which are the animations. A clip is one playing instance of a
/// timeline. The clip is created and starts to play when the container is added to the stage or playTimeline() is
/// called. Before that, calls such as play() and goToAndStop() are queued or ignored, as described at callClipMethod().
class AnimationContainer : public Control {
public:
    /// Dispatched each time the timeline ends and starts again. When the timeline ends for the last time, the container
    /// dispatches COMPLETE instead.
    static constexpr EventType<> EVENT_COMPLETE_TIMELINE{"EVENT_COMPLETE_TIMELINE"};

    /// `forceAddClip` creates the clip immediately, stopped on its first frame. Adding the container to the stage then
    /// doesn't start it. An empty `timelineID` selects the bundle's default timeline.
    explicit AnimationContainer(MovieClipAsset* asset = nullptr, bool loop = false, bool forceAddClip = false,
        std::string timelineID = "");

    MovieClipAsset* asset() const { return asset_; }
    void setAsset(MovieClipAsset* asset);
    const std::string& currentTimelineID() const { return currentTimelineID_; }
    /// Null until the clip is created, or if the bundle lacks the timeline.
    GAFClipWrapper* currentClip() const { return currentClip_; }

    /// Switches to a timeline and plays it. If the timeline is already the current one, only the repeat count changes,
    /// unless `forceReset` is set. An empty id selects the default timeline; an fps of -1 uses the timeline's own rate.
    /// `loop` repeats forever, whatever the `repeatCount`.
    void playTimeline(std::string timelineID = "", bool forceReset = false, bool loop = false,
        double fps = -1, int repeatCount = 1);

    /// How many more times the timeline plays, including the current play. Stays at 1 after the last play. 0 loops
    /// forever.
    int repeatCount() const { return repeatCount_; }
    void setRepeatCount(int count);
    /// Enables EVENT_COMPLETE_TIMELINE.
    bool dispatchOnCompleteTimeline = false;

    /// `applyToAllChildren` also plays or stops the clips nested in this one.
    void play(bool applyToAllChildren = false);
    void stop(bool applyToAllChildren = false);
    /// Frames count from 1.
    void goToAndPlay(int frame);
    void goToAndStop(int frame);
    /// Jumps to the first frame of a sequence, which is a named range of frames, and plays on past its end.
    void goToAndPlay(const std::string& sequence);
    void goToAndStop(const std::string& sequence);
    /// Plays only the frames of the sequence. If `play` is false, stops on its first frame.
    void playSequence(const std::string& id, bool play = true);
    /// Ends the limit set by playSequence(), so that the clip plays on past the end of the sequence. Also removes the
    /// sequence `id` from the timeline, or all sequences if `id` is empty.
    void clearSequence(const std::string& id = "");

    /// Listens to the clip's COMPLETE, or to Clip::frameEvent(name) for frame events.
    template <class Data>
    void addClipEventListener(const EventType<Data>& type, std::type_identity_t<Listener<Data>> listener)
    {
        callClipMethod([type, listener](GAFClipWrapper& clip) { clip.addEventListener(type, listener); });
    }

    template <class Data>
    void removeClipEventListener(const EventType<Data>& type, std::type_identity_t<Listener<Data>> listener)
    {
        callClipMethod([type, listener](GAFClipWrapper& clip) { clip.removeEventListener(type, listener); });
    }

    using ClipMethod = std::function<void(GAFClipWrapper& clip)>;

    /// Calls `method` with the clip. If there is no clip yet, the call is queued until the container is added to the
    /// stage and creates its clip. Calling playTimeline() before that discards the queued calls. Does nothing if the
    /// bundle is not loaded at this moment, even if it is still loading.
    void callClipMethod(const ClipMethod& method);

    // These do nothing without a clip; see GAFClipWrapper.
    void addEventOnFrame(int frame, const std::string& event, const std::string& data = "");
    void removeEventOnFrame(int frame, const std::string& event);
    void addAnimationSequence(const std::string& id, int startFrame, int endFrame);
    void setReverse(bool reverse);
    bool reverse() const { return currentClip_ && currentClip_->reverse(); }

    /// Both return 1 without a clip.
    int currentFrame() const { return currentClip_ ? currentClip_->currentFrame() : 1; }
    int totalFrames() const { return currentClip_ ? currentClip_->totalFrames() : 1; }

    /// The frame rate for clips created from now on; -1 is the timeline's own rate.
    double fps() const { return fps_; }
    void setFps(double fps) { fps_ = fps; }

    /// The timeline's bounds, in its own coordinates. Empty without a clip.
    Rect getClipBounds() const;
    double clipX() const { return getClipBounds().x; }
    double clipY() const { return getClipBounds().y; }
    double clipWidth() const { return getClipBounds().width; }
    double clipHeight() const { return getClipBounds().height; }

    /// Makes the clip repeat a frame range `count` times before it plays on. Returns the duration of the repeats in
    /// seconds, which is valid only if a frame rate was set. A looping clip repeats the range in every pass, or only in
    /// the first one if `removeCycleOnFinish` is set. The ids are common to all containers, so two containers that
    /// repeat frames at the same time need different ids.
    double cycle(
        const std::string& id, int startFrame, int finishFrame, int count, bool removeCycleOnFinish = false);
    void removeCycle(const std::string& id);

    /// Returns the clip to its pool.
    void dispose() override;

    /// User data for the owner.
    std::any data;

protected:
    void stageChanged(bool shown) override;

private:
    void addClipAndPlay(bool play = true);
    void removeCurrentClip();
    void onClipComplete();
    void onCycle(const std::string& id);

    Ref<MovieClipAsset> asset_;
    std::string currentTimelineID_;
    Ref<GAFClipWrapper> currentClip_;
    std::vector<ClipMethod> methodStorage_; // calls that wait for the clip
    int repeatCount_ = 1;
    double fps_ = -1; // -1 is the timeline's own rate
    std::optional<Rect> timelineBounds_; // nullopt until a clip was first requested
    bool needToAddClip_ = false; // create the clip when the container is added to the stage
};
