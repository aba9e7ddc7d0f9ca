#include "game/utils/analytics/collectionEvents.h"

#include "game/models/collections/Collection.h"
#include "game/utils/StringUtils.h"

namespace {

Value item(const std::string& name, double amount, const char* type)
{
    return Value::object(
        {{"item", Value::object({{"itemAmount", amount}, {"itemName", name}, {"itemType", type}})}});
}

std::string bonusName(const protocol::ModificatorMessage& bonus, const std::string& pageName)
{
    switch (bonus.type()) {
    case protocol::SCORE_MOD:
        return "scoreBonus." + pageName;
    case protocol::CASH_MOD:
        return "cashBonus." + pageName;
    case protocol::EXP_MOD:
        return "xpBonus." + pageName;
    case protocol::DISCOUNT_MOD:
        return "cardCost." + pageName;
    default:
        return "";
    }
}

}

DDNACollectionPageCompleted::DDNACollectionPageCompleted(
    const CollectionPage& collectionPage, const PowerupCounts& powerupDropResult)
    : DDNAEvent("collectionPageCompleted")
{
    Value items = Value::list(), currencies = Value::list(), products = Value::object();
    for (const auto& prize : collectionPage.prizes())
        if (prize.type() == protocol::CASH)
            currencies.add(Value::object({{"virtualCurrency",
                Value::object({{"virtualCurrencyAmount", prize.quantity()}, {"virtualCurrencyName", "cash"},
                    {"virtualCurrencyType", "GRIND"}})}}));
    if (const protocol::ModificatorMessage* bonus = collectionPage.getPermanentEffect())
        items.add(item(bonusName(*bonus, collectionPage.name()), bonus->quantity(), "permanentBonus"));
    for (const auto& [name, count] : powerupDropResult)
        items.add(item(name, count, "powerup"));
    if (items.size())
        products.set("items", items);
    if (currencies.size())
        products.set("virtualCurrencies", currencies);

    addParamsField("collectionPageNum", collectionPage.index());
    addParamsField("collectionName", collectionPage.collection()->name());
    addParamsField(
        "reward", Value::object({{"rewardName", "collectionPageReward"}, {"rewardProducts", products}}));
}
