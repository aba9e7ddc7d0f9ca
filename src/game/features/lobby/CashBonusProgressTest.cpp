/*
 * Checks the cash bonus bar through its label, its visibility and the player's cash, with
 * simulated taps on a stage. The fixture fixes the server time and supplies a player and an hourly
 * bonus with prizes of 25 and 100. pass() moves the held clock, the timers and the animations, but
 * not the server time, which a test sets itself.
 */
#include "game/features/lobby/CashBonusProgress.h"

#include "game/Game.h"
#include "game/models/ModelTest.h"
#include "game/models/PeriodicBonusManager.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/tournament/TournamentData.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/mobile/MobileInterceptor.h"
#include "runtime/device/Notifications.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"

namespace {

constexpr std::int64_t now = 1'000'000'000, hour = 3'600'000;

class CashBonusProgressTest : public GameViewTest {
protected:
    CashBonusProgressTest()
    {
        TimeService::instance()->setCurrentServerTime(now);
        Player::setCurrent(make<Player>(protocol::PlayerMessage()).get());
        receive("periodic_data { type: 'hourly' period_ms: 3600000 prizes { type: 0 quantity: 25 } "
                "prizes { type: 0 quantity: 100 } }");
    }

    static void receive(const std::string& staticData)
    {
        bonus()->deserializeStaticData(read<protocol::StaticDataMessage>(staticData));
    }

    static PeriodicBonusManager* bonus() { return gameManager()->periodicBonusManager(); }

    CashBonusProgress* showDueIn(std::int64_t milliseconds)
    {
        // The due time must come first, as the constructor already reads it.
        bonus()->setNextTakeTime(now + milliseconds);
        return stage->addChild(make<CashBonusProgress>());
    }

    /// Unlike wait(), also advances the timers.
    void pass(double seconds)
    {
        // Steps of 0.1 seconds match the bar's timer interval, so the timer can tick in each step
        // and animations move between ticks.
        for (double left = seconds; left > 0; left -= 0.1) {
            time_.pass(100);
            timers.run();
            wait(0.1);
        }
    }

    static std::string text(View* bar) { return findViews<Label>(bar).at(0)->text(); }

    static std::uint32_t cash() { return Player::current()->cashCount(); }

    HeldTime time_;
};

TEST_F(CashBonusProgressTest, showsTimeUntilNextBonus)
{
    // The hours disappear just below one hour, 900 ms is cut to zero seconds, and 26 hours are not
    // split into days.
    for (const auto& [milliseconds, expected] : {std::pair(hour, "01:00:00"), {hour - 1, "59:59"},
             {59'999, "00:59"}, {900, "00:00"}, {26 * hour, "26:00:00"}}) {
        CashBonusProgress* bar = showDueIn(milliseconds);
        EXPECT_EQ(text(bar), expected);
        EXPECT_EQ(bar->width(), 380);
        bar->destroy();
    }
    CashBonusProgress* bar = showDueIn(1000);
    TimeService::instance()->setCurrentServerTime(now + 1000);
    // This is long enough for a tick to notice the due time and for the flip to reach its middle,
    // where the text changes.
    pass(1);
    EXPECT_EQ(text(bar), "READY!");
}

TEST_F(CashBonusProgressTest, isHiddenWithoutABonus)
{
    CashBonusProgress* bar = showDueIn(5000);
    EXPECT_TRUE(bar->visible());
    bar->destroy();
    // A period of 0 counts as no bonus, so a tap pays nothing although the due time has come.
    receive("periodic_data { type: 'hourly' period_ms: 0 prizes { type: 0 quantity: 25 } }");
    bar = showDueIn(0);
    tap({190, 80});
    EXPECT_FALSE(bar->visible());
    EXPECT_EQ(cash(), 0u);
    releaseShared();
    EXPECT_FALSE(make<CashBonusProgress>()->visible()) << "without data from the server";
}

TEST_F(CashBonusProgressTest, paysOncePerInterval)
{
    // Owning the only item on the page earns its permanent prize, which adds 10 percent to the
    // cash bonus.
    gameManager()->collectionsData()->deserializeStaticData(read<protocol::StaticDataMessage>(
        "collection_data { collection_id: 1 pages { id: 1 items { item_id: 1 } "
        "permanent_prizes { type: 2 quantity: 10 } } }"));
    gameManager()->tournamentData()->deserialize(
        read<protocol::SignInOkMessage>("collection_info { collection_id: 1 }"));
    gameManager()->collectionsData()->getItemByID(1)->setOwned(true);

    CashBonusProgress* bar = showDueIn(1);
    tap({190, 80});
    EXPECT_EQ(cash(), 0u) << "a moment too early";
    bar->destroy();
    bar = showDueIn(0);
    pass(1);
    tap({190, 80});
    // The first tap has moved the due time an hour on, so this one must pay nothing and add no
    // second reminder.
    tap({190, 80});
    EXPECT_EQ(cash(), 28u + 110u) << "10% bonus, rounded up";
    EXPECT_EQ(Player::current()->nextPeriodicTimeValue(), now + hour);
    const auto& reminders =
        dynamic_cast<MobileInterceptor*>(PlatformServices::interceptor())->notifications()->pending();
    ASSERT_EQ(reminders.size(), 1u);
    EXPECT_EQ(reminders[0].time, now + hour);
    pass(2);
    EXPECT_EQ(text(bar), "01:00:00");
}

TEST_F(CashBonusProgressTest, pausesWhileAppIsInBackground)
{
    CashBonusProgress* bar = showDueIn(hour);
    gameManager()->setDeactivated(true);
    TimeService::instance()->setCurrentServerTime(now + 1000);
    pass(1);
    // Ticks in the background leave the old text. The event below then updates it directly,
    // without waiting for a tick.
    EXPECT_EQ(text(bar), "01:00:00");
    gameManager()->setDeactivated(false);
    Game::dispatchEvent(Game::ACTIVATED);
    EXPECT_EQ(text(bar), "59:59");
    bar->dispose();
    TimeService::instance()->setCurrentServerTime(now + 5000);
    pass(1);
    // A bar that still ticked would show 59:55.
    EXPECT_EQ(text(bar), "59:59");
}

}
