// The fixture for model tests: text format messages, a manual clock, scripted random numbers and a player.
#pragma once
#include "game/GameManager.h"
#include "game/logging/SOSLog.h"
#include "game/models/Player.h"
#include "game/net/TimeService.h"
#include "runtime/core/Clock.h"
#include "runtime/core/random.h"
#include "runtime/core/time.h"

#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>

/// Parses a message in protobuf's text format.
template <class Record>
Record read(const std::string& text)
{
    Record record;
    google::protobuf::TextFormat::Parser parser;
    parser.AllowPartialMessage(true);
    EXPECT_TRUE(parser.ParseFromString(text, &record)) << text;
    return record;
}

class ModelTest : public testing::Test {
protected:
    ModelTest() { TimeService::instance()->setCurrentServerTime(1'000'000); }

    ~ModelTest() override { randomSource = {}; }

    static Player* signIn(const std::string& record = "player_id: 7")
    {
        Player::setCurrent(make<Player>(read<protocol::PlayerMessage>(record)).get());
        return Player::current();
    }

    /// Makes the random source return these numbers in a loop.
    static void draw(std::vector<double> numbers)
    {
        randomSource = [numbers = std::move(numbers), next = std::size_t(0)]() mutable {
            return numbers[next++ % numbers.size()];
        };
    }

    /// Advances the server time and the animations.
    void pass(int milliseconds)
    {
        now_ += milliseconds;
        TimeService::instance()->setCurrentServerTime(now_);
        animationClock.advance(milliseconds / 1000.0);
    }

    static bool hasLogged(std::string_view text)
    {
        return std::ranges::any_of(SOSLog::logMessages(),
            [text](const SOSLogItem& line) { return line.message.find(text) != std::string::npos; });
    }

    HeldTime time_; // freezes the system clocks

private:
    std::int64_t now_ = 1'000'000;
};
