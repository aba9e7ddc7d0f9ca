// Shows an animation of a bundle. All views that have one show it through this.
#pragma once
#include "game/assets/MovieClipAsset.h"
#include "runtime/controls/Control.h"

#include <any>

/// The clip is made when the container comes onto the stage, or when it is asked to play a timeline. What is asked of
/// the clip before that happens as soon as it is there.
class AnimationContainer : public Control {
public:
    /// A pass has ended, and more are to come. COMPLETE comes after the last.
    static constexpr EventType<> EVENT_COMPLETE_TIMELINE{"EVENT_COMPLETE_TIMELINE"};

    /// With `forceAddClip` the clip is there at once, and waits on its first frame.
    explicit AnimationContainer(MovieClipAsset* asset = nullptr, bool loop = false, bool forceAddClip = false,
        std::string timelineID = "");

    MovieClipAsset* asset() const { return asset_; }
    void setAsset(MovieClipAsset* asset);
    const std::string& currentTimelineID() const { return currentTimelineID_; }
    /// None before it is made, and when the bundle lacks it.
    GAFClipWrapper* currentClip() const { return currentClip_; }

    /// Goes over to another timeline and plays it. The one that is shown already goes on as it is, unless it is forced;
    /// only the count of its passes changes. No id is the bundle's default one, and -1 the timeline's own speed.
    void playTimeline(std::string timelineID = "", bool forceReset = false, bool loop = false,
        double fps = -1, int repeatCount = 1);

    /// Passes that are left: 1 is once, 0 without end.
    int repeatCount() const { return repeatCount_; }
    void setRepeatCount(int count);
    /// Whether EVENT_COMPLETE_TIMELINE is told.
    bool dispatchOnCompleteTimeline = false;

    void play(bool applyToAllChildren = false);
    void stop(bool applyToAllChildren = false);
    /// Frames count from 1.
    void goToAndPlay(int frame);
    void goToAndStop(int frame);
    void goToAndPlay(const std::string& sequence);
    void goToAndStop(const std::string& sequence);
    void playSequence(const std::string& id, bool play = true);
    void clearSequence(const std::string& id = "");

    /// Of the clip: COMPLETE, or Clip::frameEvent(name) for the events of frames.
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

    /// Now, or as soon as the clip is there. Forgotten while the bundle is not loaded.
    void callClipMethod(const ClipMethod& method);

    // These do nothing without a clip.
    void addEventOnFrame(int frame, const std::string& event, const std::string& data = "");
    void removeEventOnFrame(int frame, const std::string& event);
    void addAnimationSequence(const std::string& id, int startFrame, int endFrame);
    void setReverse(bool reverse);
    bool reverse() const { return currentClip_ && currentClip_->reverse(); }

    /// 1 without a clip
    int currentFrame() const { return currentClip_ ? currentClip_->currentFrame() : 1; }
    int totalFrames() const { return currentClip_ ? currentClip_->totalFrames() : 1; }

    /// Frames in a second, for the clips that are made from now on.
    double fps() const { return fps_; }
    void setFps(double fps) { fps_ = fps; }

    /// What the timeline covers, in its own units
    const Rect& getClipBounds() const { return timelineBounds_; }
    double clipX() const { return timelineBounds_.x; }
    double clipY() const { return timelineBounds_.y; }
    double clipWidth() const { return timelineBounds_.width; }
    double clipHeight() const { return timelineBounds_.height; }

    /// The clip goes back from one frame to another so many times before it runs on. Returns how many seconds that
    /// takes. Containers that use the same id share the cycle.
    double cycle(
        const std::string& id, int startFrame, int finishFrame, int count, bool removeCycleOnFinish = false);
    void removeCycle(const std::string& id);

    /// Gives the clip back.
    void dispose() override;

    /// For the owner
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
    std::vector<ClipMethod> methodStorage_;
    int repeatCount_ = 1;
    double fps_ = -1;
    Rect timelineBounds_;
    bool needToAddClip_ = false;
};
