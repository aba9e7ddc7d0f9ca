#include "game/models/economy/WeightedList.h"

#include "game/models/powerups/PowerupDropTable.h"

TEST(WeightedListTest, genericAndPowerupListsDifferOnlyAtExactWeightSums)
{
    constexpr double missing = std::numeric_limits<double>::quiet_NaN();
    struct Case {
        std::vector<double> weights;
        double number;
        std::string picked, pickedPowerup; // the indices of the picked entries
    };
    const std::vector<Case> cases{
        {{1, 2, 3}, 0.5, "1", "2"},
        {{1, 2, 3}, 1, "2", "daub"},
        {{0, 5}, 0, "0", "1"},
        {{1, 0, 1}, 0.5, "0", "2"},
        {{0, 0}, 0.9, "0", "daub"},
        {{1, missing, -4, 1}, 0.75, "3", "3"},
        {{}, 0.5, "none", "daub"},
    };
    for (const Case& each : cases) {
        WeightedList<std::string> list;
        WeightedPowerupDropList powerups;
        for (std::size_t i = 0; i < each.weights.size(); ++i) {
            list.addWeightedItem(std::to_string(i), each.weights[i]);
            powerups.addPowerupWithWeight(std::to_string(i), each.weights[i]);
        }
        const std::string name = testing::PrintToString(each.weights) + " at " + std::to_string(each.number);
        EXPECT_EQ(list.getRandomDrop(each.number).value_or("none"), each.picked) << name;
        EXPECT_EQ(powerups.getRandomDrop(each.number), each.pickedPowerup) << name;
    }
}
