// An animation on the stage that knows which bundle it came from, and can go back there.
#pragma once
#include "runtime/clips/Clip.h"

class MovieClipAsset;

/// Events and sequences belong to the timeline: all clips that show it have them, until they are removed.
class GAFClipWrapper : public Clip {
public:
    explicit GAFClipWrapper(Ref<Timeline> timeline, MovieClipAsset* asset = nullptr);

    /// The clip is not to be used any more.
    void returnToPool();

    /// Told by every clip that enters the frame after this one, or the last.
    void addEventOnFrame(int frame, std::string event, std::string data = "");
    void removeEventOnFrame(int frame, std::string_view event);

    /// Frames count from 1, and the last one belongs to it.
    void addAnimationSequence(std::string id, int startFrame, int endFrame);
    /// Ends the sequence that is playing, and removes the one of that id; all of them without an id.
    void clearAnimationSequence(std::string_view id = "");

private:
    Weak<MovieClipAsset> asset_;
};
