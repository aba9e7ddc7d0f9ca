#include "game/analytics/DDNARewardsHelper.h"

#include "game/logging/sosTrace.h"
#include "game/models/chests/ChestPowerupPack.h"
#include "game/models/collections/CollectionItem.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/skinning/CustomizerItemBase.h"
#include "game/store/items/CashStoreItem.h"
#include "game/store/items/ChestStoreItem.h"

namespace {

std::string bonusName(const PermanentBonus& bonus)
{
    switch (bonus.bonus.type()) {
    case protocol::SCORE_MOD:
        return "scoreBonus." + bonus.pageName;
    case protocol::CASH_MOD:
        return "cashBonus." + bonus.pageName;
    case protocol::EXP_MOD:
        return "xpBonus." + bonus.pageName;
    case protocol::DISCOUNT_MOD:
        return "cardCost." + bonus.pageName;
    default:
        return "";
    }
}

}

Value DDNARewardsHelper::createItemEventObject(
    std::int64_t amount, std::string_view name, std::string_view type)
{
    return Value::object(
        {{"item", Value::object({{"itemAmount", amount}, {"itemName", name}, {"itemType", type}})}});
}

Value DDNARewardsHelper::createVirtualCurrencyEventObject(int type, std::uint32_t quantity)
{
    const char* name = type == protocol::CASH ? "cash" : type == protocol::DUST ? "dust" : "unknown";
    return Value::object({{"virtualCurrency",
        Value::object({{"virtualCurrencyAmount", quantity}, {"virtualCurrencyName", name},
            {"virtualCurrencyType", "GRIND"}})}});
}

Value DDNARewardsHelper::createRealCurrencyEventObject(double price)
{
    return Value::object({{"realCurrencyAmount", std::round(price * 100)}, {"realCurrencyType", "USD"}});
}

void DDNARewardsHelper::add(const CommodityItem* item)
{
    if (!item)
        return;
    const std::string subType = item->subType.empty() ? "null" : item->subType;
    const std::uint32_t quantity = std::uint32_t(item->quantity);
    switch (item->type) {
    case CommodityType::CASH:
        virtualCurrencies_.add(createVirtualCurrencyEventObject(protocol::CASH, quantity));
        break;
    case CommodityType::DUST:
        virtualCurrencies_.add(createVirtualCurrencyEventObject(protocol::DUST, quantity));
        break;
    case CommodityType::POWERUP:
        items_.add(createItemEventObject(item->quantity, subType, "powerup"));
        break;
    case CommodityType::CHEST:
        items_.add(createItemEventObject(1, subType, "chest"));
        break;
    case CommodityType::POWERUP_CARD:
    case CommodityType::COLLECTION:
    case CommodityType::CUSTOMIZER:
    case CommodityType::CUSTOMIZER_SET:
    case CommodityType::QUASIRANDOM_VOICEOVER:
        add(item->data); // the power-ups or cards that the player received
        break;
    case CommodityType::SCORE:
    case CommodityType::SLOT_FREE_SPINS: // not a product
        break;
    case CommodityType::DAUB_ALERT:
    case CommodityType::UNKNOWN:
        sosTrace("CollectCommodityItems: could not find handler for commodity type "
                + commodityTypeName(item->type),
            SOSLog::ERROR);
        break;
    }
}

void DDNARewardsHelper::add(const protocol::CommodityItemMessage& message)
{
    if (message.type() == protocol::POWERUP)
        items_.add(createItemEventObject(
            message.quantity(), PowerupModel::getPowerupByID(message.powerup_type()), "powerup"));
    else if (message.type() == protocol::CASH)
        virtualCurrencies_.add(createVirtualCurrencyEventObject(protocol::CASH, message.quantity()));
}

void DDNARewardsHelper::add(const ICardData* card)
{
    if (const auto* customizer = dynamic_cast<const CustomizerItemBase*>(card))
        items_.add(createItemEventObject(1, customizer->name(), customizer->getTypeStringID()));
    else if (card)
        items_.add(createItemEventObject(1, card->name(), "collectionItem"));
}

void DDNARewardsHelper::add(const ChestPowerupPack& pack)
{
    add(pack.powerupData);
}

void DDNARewardsHelper::add(const PowerupCounts& powerups)
{
    for (const auto& [name, count] : powerups)
        items_.add(createItemEventObject(count, name, "powerup"));
}

void DDNARewardsHelper::add(const CashStoreItem& item)
{
    virtualCurrencies_.add(createVirtualCurrencyEventObject(protocol::CASH, item.quantity()));
}

void DDNARewardsHelper::add(const ChestStoreItem&)
{
    items_.add(createItemEventObject(1, "PREMIUM", "chest"));
}

void DDNARewardsHelper::add(const PermanentBonus& bonus)
{
    items_.add(createItemEventObject(bonus.bonus.quantity(), bonusName(bonus), "permanentBonus"));
}

Value DDNARewardsHelper::list() const
{
    Value products = Value::object();
    if (items_.size())
        products.set("items", items_);
    if (virtualCurrencies_.size())
        products.set("virtualCurrencies", virtualCurrencies_);
    return products;
}
