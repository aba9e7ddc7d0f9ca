// An animation clip from a MovieClipAsset, which is a bundle of animations in one file. GAF, in names, stands for the
// format of such files.
#pragma once
#include "runtime/clips/Clip.h"

class MovieClipAsset;

/// Frame events and named sequences are stored in the timeline. They therefore apply to every clip of that timeline
/// until they are removed.
class GAFClipWrapper : public Clip {
public:
    explicit GAFClipWrapper(Ref<Timeline> timeline, MovieClipAsset* asset = nullptr);

    /// Gives the clip back to its asset for reuse. The clip must not be used afterwards.
    void returnToPool();

    // In these two functions, `frame` is zero-based, unlike other frame numbers, and is clamped to the last frame.
    /// Adds an event that every clip of this timeline dispatches on entering the frame.
    void addEventOnFrame(int frame, std::string event, std::string data = "");
    void removeEventOnFrame(int frame, std::string_view event);

    /// Names a range of frames, so that it can be played on its own. Frames count from 1; `endFrame` is inclusive.
    void addAnimationSequence(std::string id, int startFrame, int endFrame);
    /// Removes the sequence with this id, or all sequences if the id is empty. In either case, this clip stops playing
    /// a sequence and goes back to playing all frames.
    void clearAnimationSequence(std::string_view id = "");

private:
    Weak<MovieClipAsset> asset_;
};
