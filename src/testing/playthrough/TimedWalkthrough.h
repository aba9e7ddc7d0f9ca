// A playthrough that runs and draws every single frame. For each screen, it records the CPU time of the frames in which
// that screen is in front.
#pragma once
#include "testing/playthrough/Walkthrough.h"

/// The figures are upper bounds, because the playthrough's script and the host run on the same thread: the time of a
/// frame includes finding what to tap, tapping it, and the host's answers to requests.
class TimedWalkthrough : public Walkthrough {
public:
    using Walkthrough::Walkthrough;

    /// Saves no screenshot.
    void takeScreenshot(std::string_view name) override { lastScreenshot_ = name; }
    void printFrameCosts() const;

private:
    /// The CPU time of the frames on one screen, in milliseconds.
    struct Costs {
        int visits = 0; // how often the screen came to the front
        /// The steady cost of the screen at its fullest: the highest median of any 30 successive frames.
        double fullest = 0;
        double firstOpening = 0, laterOpening = 0; // the worst frame in the first second of a visit
        double worst = 0; // the worst of all frames on this screen
        std::string worstAfter; // the last screenshot name before the worst frame
    };

    void step() override;
    void runFrame(double seconds);
    /// Starts measuring the CPU time of the next frame.
    void skipElapsedTime();
    std::string frontScreen();
    /// Adds a frame to the costs of the screen `name`. `moved` is false if the frame did not advance the game's
    /// clock, because the playthrough was waiting for worker threads.
    void record(const std::string& name, double milliseconds, bool moved);

    std::map<std::string, Costs> costs_;
    std::string screen_, lastScreenshot_;
    int framesOnScreen_ = 0;
    std::deque<double> recentFrames_; // the costs of the latest frames, in milliseconds
    double frameStart_ = 0;
};
