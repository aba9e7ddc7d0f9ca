#include "game/models/ModelTest.h"
#include "testing/scratchTables.h"

namespace {

using ScratchCardModelTest = ModelTest;

TEST_F(ScratchCardModelTest, refusedCardTakesNeitherCashNorBonusScratch)
{
    Player* player = signIn();
    player->setCashCount(100, "test");
    ScratchCardModel* model = gameManager()->scratchCardModel();
    model->addBonusScratch("normal", 1);
    const auto expectRefused = [&](const char* why) {
        EXPECT_FALSE(model->buyScratchCard("normal").get()) << why;
        EXPECT_FALSE(model->buyScratchCard("high_rate").get()) << why;
        EXPECT_EQ(player->cashCount(), 100u) << why;
        EXPECT_EQ(model->bonusScratchesLow(), 1) << why;
    };
    expectRefused("no table");
    draw({0.9});
    const std::vector<std::pair<const char*, std::vector<ScratchItem>>> broken{{"empty", {}},
        {"no weight", {{1, 1, 0}, {2, 1, 0}, {3, 1, 0}, {4, 1, 0}, {5, 1, 0}}},
        {"weight is not a number", {{1, 1, NAN}, {2, 1, 1}, {3, 1, 1}, {4, 1, 1}, {5, 1, 1}}},
        {"only wins can be shown", {{0, 1, 1}, {1, 1, 1}, {2, 1, 1}, {3, 1, 1}, {4, 1, 1}}}};
    for (const auto& [why, outcomes] : broken) {
        loadScratchTables(outcomes);
        expectRefused(why);
    }
}

TEST_F(ScratchCardModelTest, prizeAppearsThreeTimesAndOtherAmountsGetDecoyMultipliers)
{
    SOSLog::sessionID(); // uses a random number when it is first called
    // These numbers put the prize in the last three cells, then fill the others from the first one on. Each gets the
    // first amount that is still available, but the second of them gets the last.
    draw({0.99, 0.99, 0.99, 0, 0, 0, 0.99, 0, 0, 0, 0, 0, 0, 0, 0});
    const auto card = make<ScratchResult>("normal");
    card->generateFromItem({50, 3, 1}, {{0, 0, 1}, {1, 1, 1}, {1, 2, 1}, {2, 3, 1}, {50, 7, 1}, {4, 5, 1}});
    std::string shown;
    for (const ScratchCell& cell : card->results())
        shown += std::to_string(cell.scratchItem.winningQuantity) + "x"
            + std::to_string(cell.attachedMultiplier) + " ";
    EXPECT_EQ(shown, "1x5 4x2 1x1 2x1 2x1 4x1 50x1 50x1 50x3 ");
    EXPECT_EQ(card->reward()->quantity, 150);
}

}
