// The banner on one of the cards that the player can buy before a round. It shows the selected stake's score bonus, or
// nothing for a stake with a multiplier of 1.
#pragma once
#include "game/models/game/StakeData.h"
#include "runtime/controls/Control.h"

class Banner;

class CardStakeBanner : public Control {
public:
    /// A tap on the banner's card buys `index` + 1 cards. The score bonus depends on that number of cards.
    explicit CardStakeBanner(std::uint32_t index);
    ~CardStakeBanner() override;

    StakeData* stakeData() const { return stakeData_; }
    void setStakeData(StakeData* stake);
    /// Calls setStakeData() with the lowest stake.
    void setDefaultStake();

protected:
    void draw() override;

private:
    void animateNewStake();

    std::uint32_t index_;
    Ref<StakeData> stakeData_;
    Ref<View> container_;
    Ref<Banner> banner_; // the current one; older ones may still be animating out
};
