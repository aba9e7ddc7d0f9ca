// Detects a persistently low frame rate and then switches off optional visual effects (filters).
#pragma once
#include "runtime/core/Object.h"

class FramerateWatchdog : public Object {
public:
    static constexpr int SAMPLE_PERIOD_SECONDS = 1;
    static constexpr int MIN_FRAMERATE = 55; // a sample with fewer frames per second is low
    /// Filters are disabled after more than this many consecutive low samples.
    static constexpr int LOW_FRAMERATE_SAMPLE_THRESHOLD = 5;

    /// Starts measuring.
    void initialize();

private:
    void onFrameRendered();
    void evaluateSample();

    // Uptime in milliseconds
    std::int64_t sampleStart_ = 0;
    std::int64_t lastFrame_ = 0;
    int framesInSample_ = 0;
    int lowFramerateSamples_ = 0;
};
