// Notices a device on which the game does not run smoothly, and does without the filters that it can spare there.
#pragma once
#include "runtime/core/Object.h"

class FramerateWatchdog : public Object {
public:
    static constexpr int SAMPLE_PERIOD_SECONDS = 1;
    static constexpr int MIN_FRAMERATE = 55;
    /// More low samples than this in a row are too many.
    static constexpr int LOW_FRAMERATE_SAMPLE_THRESHOLD = 5;

    void initialize();

private:
    void onPicture();
    void judge();

    // Milliseconds of the process
    std::int64_t sampleStart_ = 0;
    std::int64_t lastPicture_ = 0;
    int framesInSample_ = 0;
    int lowFramerateSamples_ = 0;
};
