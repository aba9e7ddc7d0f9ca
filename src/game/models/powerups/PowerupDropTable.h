// Weighted tables for random power-up drops.
#pragma once
#include "runtime/core/Object.h"
#include "runtime/core/random.h"

/// Power-up names with their weights. Unlike a WeightedList, it never picks an entry of weight 0. Don't change
/// how it picks: a chest's contents are computed from the chest's seed, so they would change too.
class WeightedPowerupDropList {
public:
    struct WeightedPowerup {
        std::string type; // the power-up's name
        double weight;
        double adjustedWeight; // the sum of the weights up to and including this one
    };

    /// A NaN or negative weight counts as 0.
    void addPowerupWithWeight(std::string type, double weight);
    /// Returns the name of a power-up; "daub" if the list is empty or all weights are 0. The same `random` (0 to 1)
    /// always picks the same power-up.
    std::string getRandomDrop(double random = randomDouble()) const;

    const std::vector<WeightedPowerup>& weights() const { return weights_; }
    double totalWeight() const { return totalWeight_; }

private:
    std::vector<WeightedPowerup> weights_;
    double totalWeight_ = 0;
};

/// A drop table from the server: one combined list, plus one list per rarity.
class PowerupDropTable : public Object, public WeightedPowerupDropList {
public:
    explicit PowerupDropTable(const protocol::PowerupDropDataMessage& record);

    const WeightedPowerupDropList& normalDrop() const { return normalDrop_; }
    const WeightedPowerupDropList& magicDrop() const { return magicDrop_; }
    const WeightedPowerupDropList& rareDrop() const { return rareDrop_; }

private:
    WeightedPowerupDropList normalDrop_, magicDrop_, rareDrop_;
};
