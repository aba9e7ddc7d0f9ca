// An animation clip that can return itself to its bundle's pool. GAF stands for the bundles' animation format.
#pragma once
#include "runtime/clips/Clip.h"

class MovieClipAsset;

/// Frame events and named sequences are stored in the timeline. They therefore apply to every clip of that timeline
/// until they are removed.
class GAFClipWrapper : public Clip {
public:
    explicit GAFClipWrapper(Ref<Timeline> timeline, MovieClipAsset* asset = nullptr);

    /// The clip must not be used afterwards.
    void returnToPool();

    /// Adds an event that every clip of this timeline dispatches on entering a frame. Here `frame` is
    /// zero-based, unlike other frame numbers, and is clamped to the last frame.
    void addEventOnFrame(int frame, std::string event, std::string data = "");
    void removeEventOnFrame(int frame, std::string_view event);

    /// Names a range of frames, so that it can be played on its own. Frames count from 1; `endFrame` is inclusive.
    void addAnimationSequence(std::string id, int startFrame, int endFrame);
    /// Removes the sequence with this id, or all sequences if the id is empty. Also ends the sequence that this clip is
    /// playing.
    void clearAnimationSequence(std::string_view id = "");

private:
    Weak<MovieClipAsset> asset_;
};
