/*
 * Buys 100,000 cards from a seeded random source, collects each one through the command, and
 * checks that the grid, the player's cash and the frequencies of the outcomes agree. winShownBy()
 * works out the win from the visible cells alone, so the check does not depend on the result's own
 * isWin() or reward().
 */
#include "game/features/scratchCard/CollectScratchCardWin.h"

#include "game/analytics/analyticsMuted.h"
#include "game/models/ModelTest.h"
#include "testing/scratchTables.h"

namespace {

using CollectScratchCardWinTest = ModelTest;

/// Returns what the grid pays by the printed rules, or -1 if it breaks them.
std::int64_t winShownBy(const ScratchResult& card)
{
    std::map<int, int> cellsByAmount, multiplierByAmount, cellsByMultiplier;
    for (const ScratchCell& cell : card.results()) {
        const int amount = cell.scratchItem.winningQuantity;
        // A fourth cell with the same amount breaks the rules.
        if (amount <= 0 || ++cellsByAmount[amount] > 3)
            return -1;
        // A multiplier value may appear once per card, and an amount may carry only one
        // multiplier.
        if (cell.attachedMultiplier > 1
            && (++cellsByMultiplier[cell.attachedMultiplier] > 1
                || !multiplierByAmount.emplace(amount, cell.attachedMultiplier).second))
            return -1;
    }
    std::int64_t win = 0;
    // The exchange returns the earlier win, so a second amount with three cells gives -1. Three
    // cells of 50, one of them with x2, pay 100.
    for (const auto& [amount, cells] : cellsByAmount)
        if (cells == 3 && std::exchange(win, amount * std::max(multiplierByAmount[amount], 1)) != 0)
            return -1;
    return win;
}

TEST_F(CollectScratchCardWinTest, winFrequenciesMatchTableAndCashAddsUp)
{
    constexpr int cards = 100'000, bonusCards = 700;
    randomSource = [seed = ParkMiller(11)]() mutable { return seed.next(); };
    analyticsMuted = true;
    Player* player = signIn();
    ScratchCardModel* model = loadScratchTables();
    model->addBonusScratch("high_rate", bonusCards);
    std::int64_t cash = 1'000'000;
    player->setCashCount(std::uint32_t(cash), "test");
    std::map<std::int64_t, int> counts;
    for (int i = 0; i < cards; ++i) {
        const bool high = i % 2;
        const Ref<ScratchResult> card = model->buyScratchCard(high ? "high_rate" : "normal");
        ASSERT_TRUE(card);
        make<CollectScratchCardWin>(card)->execute();
        const std::int64_t win = winShownBy(*card);
        ASSERT_GE(win, 0) << card->toString();
        // Odd cards are high_rate, so the 700 bonus cards are i = 1 to 1399 and cost nothing.
        // Later ones cost 50.
        cash += win - (!high ? 10 : i < 2 * bonusCards ? 0 : 50);
        ASSERT_EQ(player->cashCount(), cash) << i;
        ++counts[win];
        pass(2000);
        Object::sweep();
    }
    for (const ScratchItem& outcome : scratchOutcomes) {
        // A share of 0.1 expects 10,000 cards, give or take about 379, which is four binomial
        // standard deviations.
        const double share = outcome.weight / 100;
        EXPECT_NEAR(counts[outcome.winningQuantity * outcome.multiplier], cards * share,
            4 * std::sqrt(cards * share * (1 - share)))
            << outcome.toString();
    }
}

}
