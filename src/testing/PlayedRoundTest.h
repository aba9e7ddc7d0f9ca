// A test fixture for a round without a server. The test calls the balls, taps the cards and advances the clock.
#pragma once
#include "game/net/TimeService.h"
#include "runtime/core/Timers.h"
#include "runtime/core/time.h"
#include "testing/GameViewTest.h"
#include "testing/PlayedRound.h"

class PlayedRoundTest : public GameViewTest {
protected:
    PlayedRoundTest()
    {
        randomSource = [seed = ParkMiller(5)]() mutable { return seed.next(); };
    }

    ~PlayedRoundTest() override { randomSource = {}; }

    /// Starts the round and advances time by `seconds`. The default lets the cards finish appearing.
    void begin(std::uint32_t cards = 1, double seconds = 2)
    {
        TimeService::instance()->setCurrentServerTime(std::int64_t(now_));
        round = stage->addChild(make<PlayedRound>(cards));
        pass(seconds);
    }

    /// Like wait(), but also advances the timers and the server clock.
    void pass(double seconds)
    {
        for (double left = seconds; left > 1e-9; left -= FRAME) {
            time_.pass(FRAME * 1000);
            now_ += FRAME * 1000;
            TimeService::instance()->setCurrentServerTime(std::int64_t(now_));
            timers.run();
            wait(FRAME);
        }
    }

    PlayedRound* round = nullptr;

private:
    HeldTime time_;
    double now_ = 1'000'000;
};
