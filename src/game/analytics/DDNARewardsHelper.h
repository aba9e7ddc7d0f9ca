// Builds product lists for the third-party analytics (DDNA in names): {"items": [...], "virtualCurrencies": [...]}.
#pragma once
#include "game/models/economy/CommodityItem.h"

class CashStoreItem;
class ChestStoreItem;
struct ChestPowerupPack;

/// The permanent bonus of a collection page.
struct PermanentBonus {
    protocol::ModificatorMessage bonus;
    std::string pageName;
};

class DDNARewardsHelper {
public:
    /// Accepts rewards and goods of any type, and lists of them. Entries keep the argument order.
    template <class... Sources>
    static Value createRewardProductsList(const Sources&... sources)
    {
        DDNARewardsHelper products;
        (products.add(sources), ...);
        return products.list();
    }

    /// Wraps the product list with a reward name such as "level_12_reward".
    template <class... Sources>
    static Value createRewardObject(std::string_view rewardName, const Sources&... sources)
    {
        return Value::object(
            {{"rewardName", rewardName}, {"rewardProducts", createRewardProductsList(sources...)}});
    }

    // Parts of a product list, for callers that build the list themselves

    /// Returns an entry of "items". Example arguments: 2, "GOLD", "chest".
    static Value createItemEventObject(std::int64_t amount, std::string_view name, std::string_view type);
    /// Returns an entry of "virtualCurrencies". The type is protocol::CASH or protocol::DUST.
    static Value createVirtualCurrencyEventObject(int type, std::uint32_t quantity);
    /// Returns the value of "realCurrency", the field for a price in real money. `price` is in dollars.
    static Value createRealCurrencyEventObject(double price);

private:
    void add(const CommodityItem* item);
    void add(const protocol::CommodityItemMessage& message);
    void add(const ICardData* card);
    void add(const ChestPowerupPack& pack);
    void add(const PowerupCounts& powerups);
    void add(const CashStoreItem& item);
    void add(const ChestStoreItem& item);
    void add(const PermanentBonus& bonus);
    void add(std::monostate) { }

    template <class... Kinds>
    void add(const std::variant<Kinds...>& any)
    {
        std::visit([this](const auto& source) { this->add(source); }, any);
    }

    template <class List>
        requires requires(const List& list) { list.begin(); }
    void add(const List& list)
    {
        for (const auto& each : list)
            add(each);
    }

    Value list() const;

    Value items_ = Value::list(), virtualCurrencies_ = Value::list();
};
