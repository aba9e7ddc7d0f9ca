// More experience for players who have just begun: most at the first level, nothing more at the last.
#pragma once
#include "runtime/core/Object.h"

class View;

class XpModifier : public Object {
public:
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// A round is over: raises what the player has earned in it.
    void modifyPlayerXp();

    // Of the last round
    double lastMultiplierValue() const { return lastMultiplierValue_; }
    std::int32_t lastAddXpValue() const { return lastAddXpValue_; }
    std::int32_t lastOriginalXpEarned() const { return lastOriginalXpEarned_; }

    /// For developers: writes below the container how the experience of the last round came about.
    void showModifiers(View* container) const;

private:
    std::int32_t xpBonusLevelMin_ = -1;
    std::int32_t xpBonusLevelMax_ = -1; // -1 and -1 for no bonus
    double xpBonusMultiplier_ = 1; // at the first level
    double lastMultiplierValue_ = 1;
    std::int32_t lastAddXpValue_ = 0;
    std::int32_t lastOriginalXpEarned_ = 0;
};
