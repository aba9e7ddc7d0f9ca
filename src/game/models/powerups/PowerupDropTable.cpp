/*
 * Picks power-ups by running sums of their weights. A table files each entry from the server
 * twice, in its combined list and in the list of its rarity, so a caller can draw with or without
 * regard to rarity.
 */
#include "game/models/powerups/PowerupDropTable.h"

#include "game/logging/sosTrace.h"
#include "game/models/powerups/PowerupModel.h"
#include "protocol/records.h"

void WeightedPowerupDropList::addPowerupWithWeight(std::string type, double weight)
{
    totalWeight_ += protocol::validWeight(weight);
    weights_.push_back({std::move(type), weight, totalWeight_});
}

std::string WeightedPowerupDropList::getRandomDrop(double random) const
{
    // Weights 2, 0 and 3 have the sums 2, 2 and 5. A `random` of 0.5 needs a sum above 2.5 and
    // picks the third. The strict comparison keeps an entry of weight 0 from being picked, as its
    // sum equals the one before it.
    for (const WeightedPowerup& powerup : weights_)
        if (powerup.adjustedWeight > random * totalWeight_)
            return powerup.type;
    // Reached if the total is 0, or if `random` is 1, since no sum exceeds the total.
    sosTrace("Wrong random number was generated", SOSLog::ERROR);
    return Powerup::DAUB;
}

PowerupDropTable::PowerupDropTable(const protocol::PowerupDropDataMessage& record)
{
    const auto read = [this](const auto& weights, WeightedPowerupDropList& group) {
        for (const auto& weight : weights) {
            const std::string name = PowerupModel::getPowerupByID(weight.type());
            addPowerupWithWeight(name, weight.weight());
            group.addPowerupWithWeight(name, weight.weight());
        }
    };
    read(record.normal_drop_weights(), normalDrop_);
    read(record.magic_drop_weights(), magicDrop_);
    read(record.rare_drop_weights(), rareDrop_);
}
