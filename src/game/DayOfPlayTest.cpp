#include "runtime/device/Application.h"
#include "testing/WatchfulPlayer.h"

#include <sstream>

namespace {

constexpr std::int64_t MINUTE = 60'000, HOUR = 60 * MINUTE;

class DayOfPlayTest : public WatchfulPlayer {
protected:
    using Census = std::map<std::string, int>;

    DayOfPlayTest() : WatchfulPlayer(1)
    {
        server->options.bots = 20;
        server->options.ballInterval = 2000;
        equipNewPlayers(3000, 100'000);
    }

    void playUntil(std::int64_t end)
    {
        for (int step = 0; step < 100'000 && uptime() < end && !HasFailure(); ++step)
            act();
        returnToLobby();
        expectRound();
        expectHostAgrees();
        expectReportsAgree();
    }

    /// Runs one frame a second, which keeps the test short.
    void idleUntil(std::int64_t end, bool inBackground)
    {
        if (inBackground)
            shared<Application>()->setActive(false);
        for (std::int64_t left = end - uptime(); left > 0; left -= 1000) {
            time.pass(1000 - STEP * 1000);
            pass(STEP);
        }
        if (inBackground)
            shared<Application>()->setActive(true);
        pass(5);
    }

    static Census census()
    {
        Census counts;
        std::istringstream text(Object::census());
        int count = 0;
        for (std::string name; text >> count && std::getline(text, name, ',');)
            counts[name] += count;
        return counts;
    }

    /// Returns the fewest objects of each class, which leaves out whatever happened to be on the screen.
    static Census fewest(std::span<Census> samples)
    {
        Census result = samples.front();
        for (Census& sample : samples)
            for (auto& [name, count] : result)
                count = std::min(count, sample[name]);
        return result;
    }
};

// Run by ./check --long. The tournaments change every two hours by themselves.
TEST_F(DayOfPlayTest, DISABLED_leavesNothingBehind)
{
    goToLobby(Edition::google);
    const std::int64_t start = uptime();
    std::vector<Census> samples;
    for (int hour = 0; hour < 24; ++hour) {
        playUntil(uptime() + 10 * MINUTE);
        idleUntil(start + (hour + 1) * HOUR, hour % 3 == 2);
        returnToLobby();
        ASSERT_FALSE(HasFailure());
        samples.push_back(census());
        std::printf("Hour %2d: %u rounds, %d chests, %d objects, %d MB\n", hour + 1,
            Player::current()->gamesCount(), Player::current()->chestsOpened(), Object::living,
            int(Device::memoryInUse() / 1'000'000));
        std::fflush(stdout);
    }
    for (const char* name : {"ResultsUI", "ChestTakeOutDialog", "QuestsScreen", "SlotsDialog",
             "ScratchCardWindow", "TournamentResultDialog"})
        EXPECT_TRUE(reached.contains(name)) << name;

    // Caches and pools have filled by the second quarter of the day.
    Census early = fewest(std::span(samples).subspan(6, 6));
    for (const auto& [name, count] : fewest(std::span(samples).last(6)))
        EXPECT_LE(count, early[name] * 1.25 + 10) << name;
}

}
