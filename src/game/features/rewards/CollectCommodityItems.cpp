#include "game/features/rewards/CollectCommodityItems.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/features/chests/ChestTakeOutCommand.h"
#include "game/features/rewards/CollectCommodityItem.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/economy/drawCount.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/slots/SlotsModel.h"
#include "game/net/ConnectionManager.h"
#include "game/net/TimeService.h"

namespace {

void sendAnalytics(const CommodityItem& item, std::int64_t id, const std::string& source)
{
    gameManager()->analyticsManager()->sendCommodityAddedEvent(item.type, 1, source, std::to_string(id));
}

/// Returns the current page, or occasionally a completed one.
CollectionPage* drawPage()
{
    const CollectionsData* collections = gameManager()->collectionsData();
    const Collection* collection = collections->getCurrentCollection();
    if (!collection)
        return nullptr;
    const bool preferCurrentPage = randomDouble() > collections->completedPageProbabilty();
    CollectionPage* page = collection->getCurrentPage();
    if (!preferCurrentPage || !page)
        if (CollectionPage* completed = collection->getRandomCompletedPage())
            page = completed;
    return page;
}

/// Falls back to any page if this one has no card of the rarity.
CollectionItem* drawCard(const CollectionPage* page, int rarity)
{
    if (CollectionItem* card = page ? page->getRandomCard(rarity) : nullptr)
        return card;
    return gameManager()->collectionsData()->getRandomCollectionItem(rarity);
}

template <class Card>
void append(CommodityItem& item, Card* card)
{
    if (!std::holds_alternative<Cards>(item.data))
        item.data = Cards();
    std::get<Cards>(item.data).emplace_back(card);
}

}

CollectCommodityItems::CollectCommodityItems(std::vector<Ref<CommodityItem>> commodities, std::string source,
    bool sendPlayerUpdate, bool updateLobbyBars, double lobbyBarsUpdateDelay)
    : commodities_(std::move(commodities))
    , source_(std::move(source))
    , sendPlayerUpdate_(sendPlayerUpdate)
    , updateLobbyBars_(updateLobbyBars)
    , lobbyBarsUpdateDelay_(lobbyBarsUpdateDelay)
{
    collectionRaritiesWeightedList_.addWeightedItem(protocol::NORMAL, 120);
    collectionRaritiesWeightedList_.addWeightedItem(protocol::MAGIC, 8);
    collectionRaritiesWeightedList_.addWeightedItem(protocol::RARE, 1);
}

void CollectCommodityItems::startExecution()
{
    for (const auto& item : commodities_)
        collect(*item);
    if (updateLobbyBars_)
        make<UpdateLobbyBarsTrueValue>(lobbyBarsUpdateDelay_)->execute();
    if (sendPlayerUpdate_)
        gameManager()->connectionManager()->sendPlayerUpdateMessage();
    finish();
}

void CollectCommodityItems::collect(CommodityItem& item)
{
    switch (item.type) {
    case CommodityType::CASH:
    case CommodityType::DUST:
    case CommodityType::SCORE:
        CollectCommodityItem::grantBalance(item, source_);
        break;
    case CommodityType::POWERUP:
    case CommodityType::POWERUP_CARD:
        collectPowerups(item);
        break;
    case CommodityType::COLLECTION:
        collectCards(item);
        break;
    case CommodityType::CUSTOMIZER:
        collectCustomizers(item);
        break;
    case CommodityType::CUSTOMIZER_SET:
        collectSet(item);
        break;
    case CommodityType::QUASIRANDOM_VOICEOVER:
        collectVoiceOvers(item);
        break;
    case CommodityType::CHEST:
        collectChest(item);
        break;
    case CommodityType::SLOT_FREE_SPINS:
        collectSpins(item);
        break;
    case CommodityType::DAUB_ALERT:
    case CommodityType::UNKNOWN:
        sosTrace("CollectCommodityItems: could not find handler for commodity type "
                + commodityTypeName(item.type),
            SOSLog::ERROR);
        break;
    }
}

void CollectCommodityItems::collectPowerups(CommodityItem& item)
{
    PowerupCounts counts = PowerupModel::createByRarityAndCount(item.subType, item.quantity);
    if (item.type == CommodityType::POWERUP && PowerupModel::getMessagePowerupTypeByID(item.subType) >= 0)
        counts[item.subType] = item.quantity;
    if (counts.empty())
        return;
    gameManager()->powerupModel()->grantPowerups(counts, source_);
    item.data = std::move(counts);
}

void CollectCommodityItems::collectCards(CommodityItem& item)
{
    CollectionsData* collections = gameManager()->collectionsData();
    const double subType = toNumber(item.subType);
    const bool isRarity = subType == 1 || subType == 2 || subType == 3;
    for (std::uint32_t left = drawCount(item.quantity); left > 0; --left) {
        CollectionPage* page = drawPage();
        const int rarity =
            isRarity ? int(subType) : collectionRaritiesWeightedList_.getRandomDrop().value_or(0);
        CollectionItem* card = drawCard(page, rarity);
        if (!card && !isRarity)
            card = drawCard(page, -1); // no page has a card of the drawn rarity
        if (!card)
            continue;
        append(item, card);
        if (CollectionItem* own = collections->grant(card)) {
            gameManager()->questModel()->cardCollected(own);
            collections->collectionDropItems().emplace_back(own);
            sendAnalytics(item, own->id(), source_);
        }
    }
}

void CollectCommodityItems::grantCustomizer(CommodityItem& item, CustomizerItemBase* customizer)
{
    append(item, customizer);
    if (CustomizerItemBase* own = gameManager()->skinningData()->grant(customizer))
        gameManager()->questModel()->cardCollected(own);
    gameManager()->skinningData()->customizerDropItems().emplace_back(customizer);
}

void CollectCommodityItems::collectCustomizers(CommodityItem& item)
{
    const SkinningData* skinning = gameManager()->skinningData();
    const bool any = item.subType.empty() || SkinningData::isCustomizerSubtype(item.subType);
    for (std::uint32_t left = drawCount(item.quantity); left > 0; --left) {
        const Ref<CustomizerItemBase> customizer = any
            ? skinning->dropList().getRandomDrop().value_or(nullptr)
            : Ref(skinning->getCustomizerByUID(item.subType));
        if (!customizer)
            continue;
        grantCustomizer(item, customizer);
        sendAnalytics(item, customizer->id(), source_);
    }
}

void CollectCommodityItems::collectSet(CommodityItem& item)
{
    const CustomizerSet* set = gameManager()->skinningData()->getSetByID(toUint32(toNumber(item.subType)));
    if (set->cardBack)
        grantCustomizer(item, set->cardBack);
    if (set->dauber)
        grantCustomizer(item, set->dauber);
    sendAnalytics(item, set->id, source_);
}

void CollectCommodityItems::collectVoiceOvers(CommodityItem& item)
{
    for (std::uint32_t left = drawCount(item.quantity); left > 0; --left)
        if (CustomizerItemBase* voiceOver = gameManager()->skinningData()->getUniqueRandomVoiceOver(true)) {
            grantCustomizer(item, voiceOver);
            sendAnalytics(item, voiceOver->id(), source_);
        }
}

// Free spins exist only while the slot machine is open. Elsewhere, the player gets bonus spins, which are saved.
void CollectCommodityItems::collectSpins(const CommodityItem& item)
{
    SlotsModel* slots = gameManager()->slotsModel();
    if (source_ == SlotsModel::SOURCE_ID)
        slots->setFreeSpins(slots->freeSpins() + item.quantity);
    else
        slots->addBonusSpin({protocol::SPIN_5, item.quantity});
}

void CollectCommodityItems::collectChest(const CommodityItem& item)
{
    const std::int32_t type = toInt32(toNumber(item.subType));
    if (storeChests_) {
        gameManager()->chestsData()->pushStoredChest(type, TimeService::serverTime(), source_);
        return;
    }
    const Ref<ChestData> chest = ChestData::create(type);
    make<ChestTakeOutCommand>(chest, nullptr, nullptr, true, source_)->execute();
}
