/*
 * Swaps animated banners as the stake changes. setStakeData() only stores the stake and
 * invalidates DATA; the next draw() then retires the old banner and creates the new one, so
 * several changes before a redraw cause one animation.
 */
#include "game/features/cardBuy/CardStakeBanner.h"

#include "game/core/LayoutHelper.h"
#include "game/features/cardBuy/Banner.h"
#include "game/models/game/GameData.h"

CardStakeBanner::CardStakeBanner(std::uint32_t index) : index_(index), container_(addChild(make<View>()))
{
    setTouchable(false);
    container_->setPosition(10 * pxScale(), 30 * pxScale());
}

CardStakeBanner::~CardStakeBanner() = default;

void CardStakeBanner::setStakeData(StakeData* stake)
{
    if (stake == stakeData_)
        return;
    stakeData_ = stake;
    invalidate(DATA);
}

void CardStakeBanner::setDefaultStake()
{
    setStakeData(gameManager()->gameData()->getDefaultStake());
}

void CardStakeBanner::draw()
{
    if (isInvalid(DATA) && stakeData_)
        animateNewStake();
}

void CardStakeBanner::animateNewStake()
{
    // After a stake with a multiplier of 1, banner_ stays null, so the next boosted stake has
    // nothing to animate out. An old banner fades if another replaces it and rolls back if none
    // does.
    const Ref<Banner> before = std::exchange(banner_, nullptr);
    const bool boosted = stakeData_->multiplier > 1;
    if (before && boosted)
        before->animateFade();
    else if (before)
        before->animateRollback();
    if (!boosted)
        return;
    banner_ = container_->addChild(
        make<Banner>(stakeData_->graphicsPrefix, stakeData_->getPointsBonusForCardNum(index_ + 1)));
    banner_->animateAppearance();
}
