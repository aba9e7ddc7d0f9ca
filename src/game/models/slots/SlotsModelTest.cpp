/*
 * Checks the slot machine's model by loading tables, making spins and comparing the player's cash,
 * bonus spins, stored counters and the calls to the delegate. The fixture offers two kinds of
 * model: the game's own one, loaded with the shared test tables, and small ones that modelWith()
 * builds from a few rows and connects to a counting delegate. Both kinds take their cash from the
 * same signed-in player, so the refusal test sets the balance itself.
 */
#include "game/assets/MovieClipAsset.h"
#include "game/core/Settings.h"
#include "game/models/ModelTest.h"
#include "game/net/ClientDataManager.h"
#include "testing/WebPages.h"
#include "testing/loadFromPack.h"
#include "testing/slotTables.h"
#include "testing/waitUntil.h"

#include <set>

namespace {

/// Counts rewards instead of granting them.
struct RecordingDelegate : SlotsDelegate {
    // Leaves the drawn result unchanged, so the models from modelWith() show what their tables
    // give.
    void applyTutor(std::int32_t, std::int32_t, SpinResult&, const SlotMachineChanceTable&) override { }
    void grant(CommodityItem*) override { ++granted; }
    void showNoMoney(const std::string& text) override { noMoney = text; }
    void showLoadingWheel(bool shown) override { wheel = shown; }
    void openDialog() override { ++opened; }

    int granted = 0, opened = 0;
    bool wheel = false;
    std::string noMoney;
};

class SlotsModelTest : public ModelTest {
protected:
    SlotsModelTest()
    {
        player->setCashCount(1000, "test");
        model->deserializeStaticData(slotTables());
    }

    Ref<SlotsModel> modelWith(const std::string& tables)
    {
        auto made = make<SlotsModel>(delegate);
        made->deserializeStaticData(read<protocol::StaticDataMessage>(tables));
        return made;
    }

    static std::string row(const std::string& reward, int stake = 5, const std::string& spinType = "normal")
    {
        return "slotMachineStatic { weight: 1 stake: " + std::to_string(stake) + " type: '" + spinType
            + "' winningCombo: '" + reward + "' } ";
    }

    Player* player = signIn();
    SlotsModel* model = gameManager()->slotsModel();
    Ref<RecordingDelegate> delegate = make<RecordingDelegate>();
};

TEST_F(SlotsModelTest, buildsSortedBetsAndPayouts)
{
    const auto listed = [](const std::vector<SlotsModel::Payout>& payouts) {
        std::string text;
        for (const auto& [reward, count] : payouts)
            text += reward->rewardType + ":" + std::to_string(count) + " ";
        return text;
    };
    EXPECT_EQ(model->betList(), (std::vector{5, 10, 25}));
    EXPECT_EQ(listed(model->cashPayoutsData()), "vaults:100 sacks:40 cases:20 packs:8 cash2:3 cash1:1 ");
    EXPECT_EQ(listed(model->itemsPayoutsData()),
        "free_spins:3 super_chest:1 gold_chest:1 instabingo:1 three_daubs:2 dust:15 ");
    // Without a quantity in the tables a cash reward has the factor 1, so it pays 1 * 25 = 25.
    EXPECT_EQ(modelWith(row("packs"))->getCommodityItemByTypeAndStake("packs", 25)->quantity, 25);

    // Zeros before the first positive count are ignored, so 0, 0, 4, 6 gives "4-6". A later zero
    // becomes the minimum, so 4, 0, 6 gives "0-6".
    const std::pair<std::vector<int>, const char*> ranges[] = {
        {{5, 3, 10}, "3-10"}, {{5, 5}, "5"}, {{}, "0"}, {{0, 0, 4, 6}, "4-6"}, {{4, 0, 6}, "0-6"}};
    for (const auto& [counts, range] : ranges) {
        std::string tables;
        for (const int count : counts)
            tables +=
                "genericDropData { type: 'freeSpinsByBet' entry: '5' weight: " + std::to_string(count) + "}";
        EXPECT_EQ(modelWith(tables)->freeSpinsMinMax(), range);
    }
}

TEST_F(SlotsModelTest, refusedSpinTakesNothing)
{
    // The bets are 5, 7 and 10, since free rows add their stake too. Index 2 costs 10, more than
    // the cash of 9, but 5 is affordable, hence the advice to lower the stake.
    const auto slots = modelWith(row("no_win", 5) + row("no_win", 10) + row("no_win", 7, "free"));
    player->setCashCount(9, "test");
    EXPECT_FALSE(slots->useSpin("normal", 2, false).get());
    EXPECT_EQ(delegate->noMoney, "NOT ENOUGHT CASH. TRY LOWER THE STAKE!");
    EXPECT_FALSE(slots->useSpin("normal", 1, false).get()) << "the stake of 7 has only free rows";
    EXPECT_FALSE(slots->useSpin("bonus_minigame", 1, false).get()) << "no pass";
    // This bonus spin has the stake 5 and needs free rows, which exist only at 7. The refusal must
    // leave it in the account.
    slots->addBonusSpin({protocol::SPIN_5, 1});
    EXPECT_FALSE(slots->useSpin("bonus_minigame", 1, false).get()) << "no free rows at the pass's stake";
    EXPECT_TRUE(hasLogged("no rows of the type \"free\""));
    EXPECT_EQ(slots->totalBonusSpins(), 1);
    EXPECT_EQ(player->cashCount(), 9U);

    // Exactly 5 pays for one spin. With 0 left no bet is affordable, so the message drops the
    // advice.
    player->setCashCount(5, "test");
    EXPECT_TRUE(slots->useSpin("normal", 0, false));
    EXPECT_FALSE(slots->useSpin("normal", 0, false).get());
    EXPECT_EQ(delegate->noMoney, "NOT ENOUGHT CASH!");
}

TEST_F(SlotsModelTest, bonusSpinsAreSpentOneByOneFromTheLowestStake)
{
    // Bonus spins at the stakes 5 (used up), 50, 25 and 25, and free scratch cards
    model->deserializeBonusSpins(read<protocol::PlayerMessage>(R"(
        account { type: 9 powerup_type: 11 quantity: 0 }
        account { type: 9 powerup_type: 14 quantity: 1 }
        account { type: 9 powerup_type: 13 quantity: 1 }
        account { type: 9 powerup_type: 13 quantity: 1 }
        account { type: 9 powerup_type: 9 quantity: 4 })")
            .account());
    // cash1 pays the stake once, so the cash gained shows the stake at which each bonus spin was
    // played. The bet index 1, a stake of 10, must have no effect.
    rigSlotMachine("cash1");
    for (const int stake : {25, 25, 5}) { // the machine has no stake of 50 and uses its lowest
        const std::uint32_t before = player->cashCount();
        ASSERT_TRUE(model->useSpin("bonus_minigame", 1, false));
        EXPECT_EQ(player->cashCount() - before, stake);
    }
    EXPECT_EQ(model->totalBonusSpins(), 0);
    EXPECT_EQ(model->tutorSpinCount(), 0);
}

TEST_F(SlotsModelTest, spinsAreSoldOnlyIfTheyCanBePlayed)
{
    const auto spins = CommodityItem::create(CommodityType::SLOT_FREE_SPINS, "", 1);
    // A bonus spin for 5 is played at 5 if that is a bet, else at the lowest bet, and needs free
    // rows there. Normal rows at 5 with free rows at 10 refuse it, because 5 is a bet without free
    // rows. With both kinds at 10 it falls back to 10 and can be played.
    for (const auto& [tables, playable] : {std::pair(std::string(), false), {row("packs", 5, "free"), true},
             {row("packs", 5) + row("packs", 10, "free"), false},
             {row("packs", 10) + row("packs", 10, "free"), true},
             {row("packs", 10) + row("packs", 25, "free"), false}}) {
        // Loading tables also clears the bonus spins, so one left by a refused case does not reach
        // the next.
        model->deserializeStaticData(read<protocol::StaticDataMessage>(tables));
        EXPECT_EQ(spins->canBeGranted(), playable) << tables;
        model->addBonusSpin({protocol::SPIN_5, 1});
        EXPECT_EQ(model->useSpin("bonus_minigame", 0, false).get() != nullptr, playable) << tables;
    }
}

TEST_F(SlotsModelTest, tutorScriptsTheFirstEightPaidSpins)
{
    // Unscripted spins win vaults, so the other rewards below come from the script. Spins nine and
    // ten show the rigged result, and the counter stays at 8.
    rigSlotMachine("vaults");
    std::string won;
    for (int i = 0; i < 10; ++i)
        won += model->useSpin("normal", 0, false)->reward->rewardType + " ";
    EXPECT_EQ(won, "cash1 dust no_win cash1 free_spins gold_chest no_win cash1 vaults vaults ");
    EXPECT_EQ(gameManager()->clientDataManager()->getValue("slotMachineTutorSpinCount").toInt32(), 8);

    // The script begins with cash1, which these tables lack. The spin then becomes a no_win and
    // does not pay the vaults.
    model->deserializeStaticData(read<protocol::StaticDataMessage>(row("vaults")));
    model->setTutorSpinCount(0);
    EXPECT_EQ(model->useSpin("normal", 0, false)->reward->rewardType, "no_win") << "no row for the script";
}

TEST_F(SlotsModelTest, onlyTwistingPatternsBeginWithTwoEqualSymbols)
{
    const auto note = SlotMachineReward::create("cash1");
    for (int i = 0; i < 50; ++i) {
        for (const char* pattern : {"TWISTING", "TWISTING_SHORT"}) {
            const auto symbols = model->getRewardTypes(pattern, nullptr, 3);
            EXPECT_EQ(symbols[0], symbols[1]);
        }
        const auto symbols = model->getRewardTypes("SHORT", nullptr, 3);
        EXPECT_EQ(std::set(symbols.begin(), symbols.end()).size(), 3U);
        // A cash1 win stops the last reel on cash2, so a symbol shown can differ from the reward's
        // own type.
        EXPECT_EQ(model->getRewardTypes("TWISTING", note, 3)[2], "cash2");
    }
}

TEST_F(SlotsModelTest, survivesDegenerateTablesAndStoredValues)
{
    const auto twoSymbols = modelWith(row("dust") + row("packs") + row("cash2"));
    for (int i = 0; i < 50; ++i)
        EXPECT_EQ(winShownBy(twoSymbols->getRewardTypes("SIMPLE", nullptr, 3)), "no_win");
    EXPECT_EQ(modelWith(row("no_win"))->getRewardTypes("SIMPLE", nullptr, 3).size(), 3U);

    // The only row is free_spins, so with free spins disabled the draw has to fall back to no_win.
    const auto onlyFreeSpins = modelWith(row("free_spins"));
    onlyFreeSpins->debugDisableFreeSpins = true;
    EXPECT_EQ(onlyFreeSpins->useSpin("normal", 0, false)->reward->rewardType, "no_win");
    EXPECT_EQ(delegate->granted, 0);

    modelWith("")->showDialog();
    EXPECT_FALSE(delegate->wheel || delegate->opened);

    // With three bets the valid indexes are 0 to 2, so -3 becomes 0 and 9 becomes 2.
    for (const auto& [stored, used] : {std::pair(-3, 0), {1, 1}, {9, 2}}) {
        model->setStoredBetIndex(stored);
        EXPECT_EQ(model->storedBetIndex(), used);
    }
}

TEST_F(SlotsModelTest, failedLoadRemovesTheSpinnerAndTheNextAttemptOpensTheMachine)
{
    WebPages emptyHost;
    // The host has no pages, so only the application folder can supply the animations.
    Settings::instance()->parseFromJSON(R"({"s3_assets_directory":")" + emptyHost.address() + R"(/"})");
    const auto slots = modelWith(row("no_win"));
    // Both attempts use one model, since a failed load must not block the next. The delegate's
    // count is a running total: 0 after the failure, 1 after the success.
    for (const auto& [folder, opened] : {std::pair("missing", 0), {"pack", 1}}) {
        LoadManager::instance()->setApplicationFolder(programFolder() + folder);
        slots->showDialog();
        EXPECT_TRUE(delegate->wheel);
        EXPECT_TRUE(waitUntil([this] {
            pass(100);
            return !delegate->wheel;
        }));
        EXPECT_EQ(delegate->opened, opened);
    }
}

}
