#include "game/models/scratchCard/ScratchCardModel.h"

#include "game/GameManager.h"
#include "game/logging/sosTrace.h"
#include "game/net/ConnectionManager.h"

void ScratchCardModel::deserializeConfig(
    const google::protobuf::RepeatedPtrField<protocol::ScratchLotteryDataMessage>& scratchLotteries,
    std::uint32_t minCashCount)
{
    minimumCashCount_ = std::int32_t(minCashCount);
    for (const auto& lottery : scratchLotteries)
        priceByType_[lottery.name()] = std::int32_t(lottery.price());
}

std::int32_t ScratchCardModel::getPricePerScratch(const std::string& type) const
{
    const auto found = priceByType_.find(type);
    if (found != priceByType_.end())
        return found->second;
    sosTrace("Could not find price for scratch card type " + type, SOSLog::ERROR);
    return 0;
}

void ScratchCardModel::deserializeBonusScratches(const Account& account)
{
    bonusScratchesLow_ = bonusScratchesHigh_ = 0;
    for (const auto& item : account)
        if (item.type() == protocol::MINIGAME && item.powerup_type() == protocol::SCRATCH_LOW)
            bonusScratchesLow_ = std::int32_t(item.quantity());
        else if (item.type() == protocol::MINIGAME && item.powerup_type() == protocol::SCRATCH_HIGH)
            bonusScratchesHigh_ = std::int32_t(item.quantity());
    dispatchEvent(CHANGE);
}

void ScratchCardModel::addBonusScratchesToAccount(Account& account) const
{
    for (const auto& [type, count] : {std::pair(protocol::SCRATCH_LOW, bonusScratchesLow_),
             {protocol::SCRATCH_HIGH, bonusScratchesHigh_}}) {
        auto* item = account.Add();
        item->set_type(protocol::MINIGAME);
        item->set_powerup_type(type);
        item->set_quantity(std::uint32_t(count));
    }
}

bool ScratchCardModel::hasBonusScratch(std::string_view type) const
{
    return (type == X20_CARD_TYPE && bonusScratchesLow_ > 0)
        || (type == X50_CARD_TYPE && bonusScratchesHigh_ > 0);
}

void ScratchCardModel::addBonusScratch(std::string_view cardType, std::int32_t quantity)
{
    if (cardType == X20_CARD_TYPE)
        bonusScratchesLow_ += quantity;
    else if (cardType == X50_CARD_TYPE)
        bonusScratchesHigh_ += quantity;
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}
