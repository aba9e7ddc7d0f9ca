// What the hosted statistics hear of all that the player gets on his way: levels, quests, chests, cards and gifts.
#pragma once
#include "game/analytics/DDNAEvent.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/economy/Price.h"

class ChestData;
class CollectionPage;
class IQuestItem;
struct CommodityAddedEvent;
struct SpinResult;
struct XPLevel;

DDNAEvent DDNALevelUpEvent(const XPLevel& levelData);
/// "commodityAdded" or "commodityRemoved"
DDNAEvent DDNACommodityChangeEvent(const CommodityAddedEvent& sourceEvent);
DDNAEvent DDNATutorialEvent(std::string_view step, const Value& additionalData = {});
/// So much of a commodity, out of so many gifts.
DDNAEvent DDNAGiftClaimEvent(std::int32_t collectedGifts, std::string_view type, std::int64_t quantity);

DDNAEvent DDNAQuestAddedEvent(const IQuestItem& quest);
/// Before the step is added.
DDNAEvent DDNAQuestProgressUpdateEvent(const IQuestItem& quest);
DDNAEvent DDNAQuestCompletedEvent(const IQuestItem& quest);
DDNAEvent DDNAQuestClaimedEvent(const IQuestItem& quest);
DDNAEvent DDNAQuestSkippedEvent(const IQuestItem& quest);
DDNAEvent DDNAQuestTimeoutEvent(const IQuestItem& quest);

/// `chests` are the slots of the lobby.
DDNAEvent DDNAChestTimerStartedEvent(
    const ChestData& chestData, std::span<const Ref<ChestData>> chests, bool isFreeTutorialChest);
DDNAEvent DDNAChestOpenedEvent(
    const ChestData& chestData, std::string_view source, const std::optional<Price>& chestPrice = {});

/// With the prizes; the power-ups are those that the player has drawn.
DDNAEvent DDNACollectionPageCompleted(
    const CollectionPage& collectionPage, const PowerupCounts& powerupDropResult);
/// So many copies, for dust.
DDNAEvent DDNACardBurnEvent(const ICardData& card, std::int32_t quantity);

DDNAEvent DDNASlotSpinEvent(std::string_view spinType, std::int32_t stake, std::int32_t tutorSpinCount,
    const SpinResult& result, bool acceleratedMode);
