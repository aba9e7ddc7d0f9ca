// The XP bonus for new players. It is highest at the first level of its range and falls to nothing at the last.
#pragma once
#include "runtime/core/Object.h"

class View;

class XpModifier : public Object {
public:
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// Applies the bonus to the XP earned in the round that has just ended.
    void modifyPlayerXp();

    /// The factor applied to the XP of the last round; 1 if the player got no bonus.
    double lastMultiplierValue() const { return lastMultiplierValue_; }
    /// The XP that the bonus added in the last round in which the player got it.
    std::int32_t lastAddXpValue() const { return lastAddXpValue_; }
    /// The XP earned in that round, without the bonus.
    std::int32_t lastOriginalXpEarned() const { return lastOriginalXpEarned_; }

    /// Developer tool: shows how the last round's XP was calculated, as a text at the bottom edge of `container`.
    void showModifiers(View* container) const;

private:
    std::int32_t xpBonusLevelMin_ = -1;
    std::int32_t xpBonusLevelMax_ = -1; // both are -1 if there is no bonus
    double xpBonusMultiplier_ = 1; // at the first level
    double lastMultiplierValue_ = 1;
    std::int32_t lastAddXpValue_ = 0;
    std::int32_t lastOriginalXpEarned_ = 0;
};
