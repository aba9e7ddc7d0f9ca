// Tells on one of the cards for sale what the chosen stake is good for. At the plain price there is nothing to tell.
#pragma once
#include "game/models/game/StakeData.h"
#include "runtime/controls/Control.h"

class Banner;

class CardStakeBanner : public Control {
public:
    /// 0 is the card that stands for one card.
    explicit CardStakeBanner(std::uint32_t index);
    ~CardStakeBanner() override;

    StakeData* stakeData() const { return stakeData_; }
    void setStakeData(StakeData* stake);
    /// The lowest of the game
    void setDefaultStake();

protected:
    void draw() override;

private:
    void animateNewStake();

    std::uint32_t index_;
    Ref<StakeData> stakeData_;
    Ref<View> container_;
    Ref<Banner> banner_; // others may still be leaving
};
