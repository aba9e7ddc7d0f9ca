#include "testing/Playthrough.h"

#include "protocol/wire.h"
#include "runtime/core/guarded.h"
#include "runtime/device/Application.h"
#include "runtime/device/Program.h"
#include "runtime/device/Sheet.h"

namespace {

class PlaythroughTest : public Playthrough { };

TEST_F(PlaythroughTest, leadsFromTheFirstFrameThroughARoundToTheNextOne)
{
    for (const Edition edition : {Edition::google, Edition::canvas}) {
        SCOPED_TRACE(int(edition));
        goToLobby(edition);
        const std::uint32_t cash = Player::current()->cashCount();
        buyCards(2);
        EXPECT_LT(Player::current()->cashCount(), cash);
        const std::uint32_t games = Player::current()->gamesCount();
        playRound();
        EXPECT_EQ(Player::current()->gamesCount(), games + 1);
        leaveResults();
        buyCards(1);
    }
}

// By hand: an hour of the player's life takes some minutes.
TEST_F(PlaythroughTest, DISABLED_canBeGoneForAnHour)
{
    server->options.bots = 20;
    goToLobby(Edition::google);
    const std::int64_t start = uptime();
    int settled = 0, rounds = 0;
    for (std::int64_t minutes = 0; minutes < 60 && !HasFailure(); minutes = (uptime() - start) / 60'000) {
        buyCards(1 + std::uint32_t(rounds) % 4);
        playRound();
        leaveResults();
        std::printf("%2d rounds, %2d minutes: %d objects, %d MB\n", ++rounds, int(minutes), Object::living,
            int(Device::memoryInUse() / 1'000'000));
        if (rounds == 5)
            settled = Object::living;
    }
    EXPECT_LT(Object::living, settled * 1.05) << Object::census();
}

/// Taps and drags wherever his fingers land; the line is bad, and now and then he puts the game aside or kills it.
class RestlessPlayerTest : public Playthrough {
protected:
    RestlessPlayerTest() : Playthrough(7)
    {
        if (upTo(2))
            server->options.newPlayer = "games_count: " + std::to_string(upTo(6));
        if (upTo(2))
            handset = "tablet";
        startProgram = [](auto&&...) { return true; };
        onUncaughtError = [](const std::exception& error) {
            if (!dynamic_cast<const protocol::WireError*>(&error))
                ADD_FAILURE() << "Uncaught error: " << error.what();
        };
    }

    ~RestlessPlayerTest() override
    {
        startProgram = programStarter_;
        onUncaughtError = errorHandler_;
    }

    Ref<Stage> makeStage() override
    {
        auto made = Playthrough::makeStage();
        Sheet::layer = made->overlay();
        return made;
    }

    void doSomething()
    {
        struct Deed {
            int share;
            void (RestlessPlayerTest::*run)();
        };
        static constexpr std::array DEEDS{Deed{500, &RestlessPlayerTest::tapSomething},
            Deed{397, &RestlessPlayerTest::tapAnywhere}, Deed{40, &RestlessPlayerTest::drag},
            Deed{40, &RestlessPlayerTest::goBack}, Deed{10, &RestlessPlayerTest::loseConnection},
            Deed{3, &RestlessPlayerTest::seeTournamentEnd}, Deed{4, &RestlessPlayerTest::meetTrouble},
            Deed{4, &RestlessPlayerTest::lookAway}, Deed{2, &RestlessPlayerTest::startAgain}};
        int left = upTo(1000);
        const auto deed =
            std::ranges::find_if(DEEDS, [&left](const Deed& each) { return (left -= each.share) < 0; });
        (this->*deed->run)();
        pass(upTo(20) ? 0.05 + upTo(20) * 0.05 : upTo(20));
    }

private:
    int upTo(int end) { return int(dice_.next() * end); }
    Point anywhere() { return {double(upTo(1280)), double(upTo(720))}; }

    void tapSomething()
    {
        const auto views = findViews<View>(stage);
        tap(views[std::size_t(upTo(int(views.size())))]);
    }

    void tapAnywhere()
    {
        const Point point = anywhere();
        stage->touch(0, TouchPhase::began, point);
        stage->touch(0, TouchPhase::ended, point);
    }

    void drag()
    {
        stage->touch(0, TouchPhase::began, anywhere());
        for (int part = 0; part < 5; ++part) {
            pass(STEP);
            stage->touch(0, TouchPhase::moved, anywhere());
        }
        stage->touch(0, TouchPhase::ended, anywhere());
    }

    void goBack() { stage->dispatchEvent(Stage::KEY_DOWN, {Key::back}); }
    void loseConnection() { server->dropConnections(); }
    void seeTournamentEnd() { server->endTournament(); }

    void meetTrouble()
    {
        static constexpr std::array TROUBLES{
            host::Failure::SILENT, host::Failure::CLOSING, host::Failure::LATE, host::Failure::GARBAGE};
        server->options.failure = TROUBLES[std::size_t(upTo(TROUBLES.size()))];
        server->dropConnections();
        pass(upTo(20));
        server->options.failure = host::Failure::NONE;
    }

    void lookAway()
    {
        shared<Application>()->setActive(false);
        pass(upTo(60));
        shared<Application>()->setActive(true);
    }

    void startAgain() { startGame(upTo(2) ? Edition::canvas : Edition::google); }

    const decltype(startProgram) programStarter_ = startProgram;
    const decltype(onUncaughtError) errorHandler_ = onUncaughtError;
    ParkMiller dice_{std::uint32_t(::testing::UnitTest::GetInstance()->random_seed()) + 1};
};

// By hand, with --gtest_repeat=100 --gtest_shuffle for other players.
TEST_F(RestlessPlayerTest, DISABLED_findsNothingThatBreaks)
{
    startGame();
    for (int deeds = 0; deeds < 1000 && !HasFailure(); ++deeds)
        doSomething();
    for (int tries = 0; tries < 9 && reconnectDialog(); ++tries) {
        retry();
        pass(10);
    }
    signIn();
    pass(5);
    ASSERT_TRUE(Player::current());
    const std::uint32_t cash = Player::current()->cashCount();
    startGame();
    signIn();
    EXPECT_EQ(Player::current()->cashCount(), cash);
}

}
