// Which power-ups come by chance, and how often.
#pragma once
#include "runtime/core/Object.h"
#include "runtime/core/random.h"

/// Unlike a WeightedList it never picks an entry of weight 0: the contents of chests hang on the difference.
class WeightedPowerupDropList {
public:
    struct WeightedPowerup {
        std::string type; // the power-up's name
        double weight;
        double adjustedWeight; // the sum of all weights so far
    };

    /// A weight that is missing or negative counts as 0.
    void addPowerupWithWeight(std::string type, double weight);
    /// "daub" when the list is empty. The same number from 0 to 1 always picks the same power-up.
    std::string getRandomDrop(double random = chance()) const;

    const std::vector<WeightedPowerup>& weights() const { return weights_; }
    double totalWeight() const { return totalWeight_; }

private:
    std::vector<WeightedPowerup> weights_;
    double totalWeight_ = 0;
};

/// All groups of the server's table together, and each for itself.
class PowerupDropTable : public Object, public WeightedPowerupDropList {
public:
    explicit PowerupDropTable(const protocol::PowerupDropDataMessage& record);

    const WeightedPowerupDropList& normalDrop() const { return normalDrop_; }
    const WeightedPowerupDropList& magicDrop() const { return magicDrop_; }
    const WeightedPowerupDropList& rareDrop() const { return rareDrop_; }

private:
    WeightedPowerupDropList normalDrop_, magicDrop_, rareDrop_;
};
