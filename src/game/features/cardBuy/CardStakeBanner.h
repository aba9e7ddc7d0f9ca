// Shows the selected stake's score bonus on a card on sale, as a Banner that is replaced when the stake changes.
// Empty at the base stake.
#pragma once
#include "game/models/game/StakeData.h"
#include "runtime/controls/Control.h"

class Banner;

class CardStakeBanner : public Control {
public:
    /// `index` is that of the BuyCardButton: 0 buys one card.
    explicit CardStakeBanner(std::uint32_t index);
    ~CardStakeBanner() override;

    StakeData* stakeData() const { return stakeData_; }
    void setStakeData(StakeData* stake);
    /// Selects the game's lowest stake.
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
