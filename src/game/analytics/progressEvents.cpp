#include "game/analytics/progressEvents.h"

#include "game/analytics/DDNARewardsHelper.h"
#include "game/analytics/inHouseEvents.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/Collection.h"
#include "game/models/game/XPLevel.h"
#include "game/models/quests/IQuestItem.h"
#include "game/models/skinning/CustomizerItemBase.h"
#include "game/models/slots/SlotMachineRewardType.h"
#include "game/models/slots/SpinResult.h"
#include "runtime/core/numbers.h"

namespace {

DDNAEvent questEvent(std::string_view name, const IQuestItem& quest)
{
    return {name,
        {{"questType", quest.type()}, {"questID", quest.id()}, {"questDuration", quest.currentDuration()},
            {"questTimeToTimeout", quest.currrentTimeout()}}};
}

}

DDNAEvent DDNALevelUpEvent(const XPLevel& levelData)
{
    const std::string level = std::to_string(levelData.level);
    return {"levelUp",
        {{"levelUpName", level},
            {"reward",
                DDNARewardsHelper::createRewardObject("level_" + level + "_reward", levelData.rewards)}}};
}

DDNAEvent DDNACommodityChangeEvent(const CommodityAddedEvent& sourceEvent)
{
    DDNAEvent event{sourceEvent.commodityQuantity < 0 ? "commodityRemoved" : "commodityAdded",
        {{"commodityChangeSource", sourceEvent.source}, {"commodityQuantity", sourceEvent.commodityQuantity},
            {"commodityType", sourceEvent.commodityType}}};
    const auto add = [&event](std::string_view key, const std::string& text) {
        if (!text.empty())
            event.addParamsField(key, text);
    };
    add("commodityPowerupType", sourceEvent.powerupType);
    add("commodityChangeSourceAdditionalData", sourceEvent.additionalSourceData);
    add("commoditySubType", sourceEvent.subType);
    return event;
}

DDNAEvent DDNATutorialEvent(std::string_view step, const Value& additionalData)
{
    return {"tutorialStep",
        {{"step", step},
            {"additionalTutorialStepData", additionalData.isSet() ? additionalData.toText() : ""}}};
}

DDNAEvent DDNAGiftClaimEvent(std::int32_t collectedGifts, CommodityType type, std::int64_t quantity)
{
    return {"giftClaim",
        {{"totalGiftsClaimed", collectedGifts}, {"commodityQuantity", quantity},
            {"commodityType", commodityTypeName(type)}}};
}

DDNAEvent DDNAQuestAddedEvent(const IQuestItem& quest)
{
    return questEvent("questAdded", quest);
}

DDNAEvent DDNAQuestProgressUpdateEvent(const IQuestItem& quest)
{
    return questEvent("questProgressUpdate", quest).addParamsField("progress", quest.getProgress());
}

DDNAEvent DDNAQuestCompletedEvent(const IQuestItem& quest)
{
    return questEvent("questCompleted", quest);
}

DDNAEvent DDNAQuestClaimedEvent(const IQuestItem& quest, const CommodityItem* reward)
{
    return questEvent("questClaimed", quest)
        .addParamsField("reward", DDNARewardsHelper::createRewardObject("questReward", reward));
}

DDNAEvent DDNAQuestSkippedEvent(const IQuestItem& quest)
{
    return questEvent("questSkipped", quest).addParamsField("price", quest.skipPrice());
}

DDNAEvent DDNAQuestTimeoutEvent(const IQuestItem& quest)
{
    return questEvent("questTimeout", quest);
}

DDNAEvent DDNAChestTimerStartedEvent(
    const ChestData& chestData, std::span<const Ref<ChestData>> chests, bool isFreeTutorialChest)
{
    return {"chestTimerStarted",
        {{"chestType", ChestsData::chestTypeToString(chestData.type())}, {"chestSeed", chestData.seed()},
            {"isTutorial", isFreeTutorialChest},
            {"chestSlotsFilled", std::ranges::count_if(chests, [](const Ref<ChestData>& chest) {
        return chest->type() != protocol::NONE;
    })}}};
}

DDNAEvent DDNAChestOpenedEvent(
    const ChestData& chestData, std::string_view source, const std::optional<Price>& chestPrice)
{
    DDNAEvent event{"chestOpened",
        {{"chestType", ChestsData::chestTypeToString(chestData.type())}, {"chestSeed", chestData.seed()},
            {"reward", DDNARewardsHelper::createRewardObject("chestReward", chestData.prizes())},
            {"chestOpenSource", source}}};
    if (chestPrice) {
        event.addParamsField("price", chestPrice->price);
        event.addParamsField("priceType", chestPrice->getPriceTypeString());
    }
    return event;
}

DDNAEvent DDNACollectionPageCompleted(
    const CollectionPage& collectionPage, const PowerupCounts& powerupDropResult)
{
    std::vector<protocol::CommodityItemMessage> prizes(
        collectionPage.prizes().begin(), collectionPage.prizes().end());
    std::erase_if(prizes, [](const auto& prize) {
        return prize.type() == protocol::POWERUP;
    }); // replaced by the power-ups actually drawn
    std::vector<PermanentBonus> bonuses;
    for (const auto& bonus : collectionPage.permanentEffects())
        bonuses.push_back({bonus, collectionPage.name()});
    return {"collectionPageCompleted",
        {{"collectionPageNum", collectionPage.index()},
            {"collectionName", collectionPage.collection()->name()},
            {"reward",
                DDNARewardsHelper::createRewardObject(
                    "collectionPageReward", prizes, bonuses, powerupDropResult)}}};
}

DDNAEvent DDNACardBurnEvent(const ICardData& card, std::int32_t quantity)
{
    DDNAEvent event{"cardBurn",
        {{"cardID", card.id()}, {"cardName", card.name()}, {"cardQuantity", quantity},
            {"cardDustGain", toInt32(card.dustGain())},
            {"totalDustGain", toInt32(card.dustGain() * quantity)}}};
    const auto* customizer = dynamic_cast<const CustomizerItemBase*>(&card);
    if (customizer)
        event.addParamsField("customizerType", customizer->getTypeStringID());
    return event.addParamsField("cardType", customizer ? "customizer" : "collection");
}

DDNAEvent DDNASlotSpinEvent(std::string_view spinType, std::int32_t stake, std::int32_t tutorSpinCount,
    const SpinResult& result, bool acceleratedMode)
{
    const SlotMachineReward& reward = *result.reward;
    return {"slotSpin",
        {{"reward", DDNARewardsHelper::createRewardObject("spinReward", reward.commodityItem)},
            {"price", stake}, {"spinAcceleratedMode", acceleratedMode}, {"spinType", spinType},
            {"spinWinningCombo", reward.rewardType},
            {"spinWinType", SlotMachineRewardType::getWinType(reward.rewardType)},
            {"step", std::to_string(tutorSpinCount)}}};
}
