#include "game/models/quests/objectives/itemObjectives.h"

#include "game/models/collections/CollectionItem.h"
#include "game/models/skinning/CustomizerItemBase.h"

namespace {

bool matchesCard(const QuestOptions& options, const ICardData* card)
{
    if (options.hasCondition("collection"))
        return dynamic_cast<const CollectionItem*>(card);
    if (options.hasCondition("customizer"))
        return dynamic_cast<const CustomizerItemBase*>(card);
    return options.empty() || options.hasCondition("any");
}

}

void ChestQuest::chestOpened(std::int32_t type, const std::vector<ChestPrize>& prizes)
{
    const std::int32_t required = options().chestType();
    if (required == -1 || required == type)
        countChest(prizes);
}

bool ChestQuest::canProgress() const
{
    const std::int32_t required = options().chestType();
    return required == -1 || (required >= protocol::GOLD && required <= protocol::SUPER);
}

void ObtainNCashFromChest::countChest(const std::vector<ChestPrize>& prizes)
{
    for (const ChestPrize& prize : prizes)
        if (const auto* item = std::get_if<protocol::CommodityItemMessage>(&prize);
            item && item->type() == protocol::CASH)
            updateProgress(std::int32_t(item->quantity()));
}

void ObtainNPowerupsFromChest::countChest(const std::vector<ChestPrize>& prizes)
{
    for (const ChestPrize& prize : prizes)
        if (const auto* pack = std::get_if<ChestPowerupPack>(&prize))
            updateProgress(pack->totalQuantity);
}

void ObtainNCustomizersFromChest::countChest(const std::vector<ChestPrize>& prizes)
{
    for (const ChestPrize& prize : prizes)
        if (std::holds_alternative<Ref<CustomizerItemBase>>(prize))
            updateProgress(1);
}

void BurnNCards::cardBurned(ICardData* card, std::int32_t quantity)
{
    if (matchesCard(options(), card))
        updateProgress(quantity);
}

void CollectNCards::cardCollected(ICardData* card)
{
    if (matchesCard(options(), card))
        updateProgress(1);
}

void WinNCashInScratchCard::cashCollected(std::int32_t quantity, const std::string& source)
{
    if (std::string_view(source).substr(0, source.find(':')) != "scratchCardWin")
        return;
    const std::int32_t minCash = options().numberFor("minCash");
    if (minCash <= 0)
        updateProgress(quantity);
    else if (quantity >= minCash)
        updateProgress(1);
}
