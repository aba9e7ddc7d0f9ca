// Third-party analytics events (DDNA in names) for player progress: levels, quests, chests, cards and gifts.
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
/// Creates a "commodityAdded" or "commodityRemoved" event.
DDNAEvent DDNACommodityChangeEvent(const CommodityAddedEvent& sourceEvent);
DDNAEvent DDNATutorialEvent(std::string_view step, const Value& additionalData = {});
/// Reports the total `quantity` of a commodity claimed from `collectedGifts` gifts.
DDNAEvent DDNAGiftClaimEvent(std::int32_t collectedGifts, CommodityType type, std::int64_t quantity);

DDNAEvent DDNAQuestAddedEvent(const IQuestItem& quest);
/// Reports the quest's progress before an update, so create it before adding the new progress.
DDNAEvent DDNAQuestProgressUpdateEvent(const IQuestItem& quest);
DDNAEvent DDNAQuestCompletedEvent(const IQuestItem& quest);
/// `reward` is what the player got, including the cards that were drawn.
DDNAEvent DDNAQuestClaimedEvent(const IQuestItem& quest, const CommodityItem* reward);
DDNAEvent DDNAQuestSkippedEvent(const IQuestItem& quest);
DDNAEvent DDNAQuestTimeoutEvent(const IQuestItem& quest);

/// `chests` are the lobby's chest slots.
DDNAEvent DDNAChestTimerStartedEvent(
    const ChestData& chestData, std::span<const Ref<ChestData>> chests, bool isFreeTutorialChest);
/// `source` tells where the chest came from, for example ChestTakeOutCommand::BOUGHT_CHEST. `chestPrice` is the price
/// paid for the chest or for opening it, if any.
DDNAEvent DDNAChestOpenedEvent(
    const ChestData& chestData, std::string_view source, const std::optional<Price>& chestPrice = {});

/// Reports a completed collection page and its prizes, including the randomly chosen power-ups.
DDNAEvent DDNACollectionPageCompleted(
    const CollectionPage& collectionPage, const PowerupCounts& powerupDropResult);
/// Reports that `quantity` copies were burned for dust.
DDNAEvent DDNACardBurnEvent(const ICardData& card, std::int32_t quantity);

/// Reports a spin of the slot machine. `spinType` is one of the constants in SpinType, `stake` the price in cash,
/// `tutorSpinCount` the number of scripted first spins that the player has made, and `acceleratedMode` is set for fast
/// spins.
DDNAEvent DDNASlotSpinEvent(std::string_view spinType, std::int32_t stake, std::int32_t tutorSpinCount,
    const SpinResult& result, bool acceleratedMode);
