// The XP bonus for new players. It is highest at the first level of its range and falls to nothing at the last.
#pragma once
#include "runtime/core/Object.h"

class View;

class XpModifier : public Object {
public:
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// Applies the bonus to the XP earned in the round that has just ended.
    void modifyPlayerXp();

    // Values from the last round
    double lastMultiplierValue() const { return lastMultiplierValue_; }
    /// The XP that the bonus added.
    std::int32_t lastAddXpValue() const { return lastAddXpValue_; }
    /// The XP earned without the bonus.
    std::int32_t lastOriginalXpEarned() const { return lastOriginalXpEarned_; }

    /// Developer tool: shows the last round's XP calculation below the container.
    void showModifiers(View* container) const;

private:
    std::int32_t xpBonusLevelMin_ = -1;
    std::int32_t xpBonusLevelMax_ = -1; // both are -1 if there is no bonus
    double xpBonusMultiplier_ = 1; // at the first level
    double lastMultiplierValue_ = 1;
    std::int32_t lastAddXpValue_ = 0;
    std::int32_t lastOriginalXpEarned_ = 0;
};
