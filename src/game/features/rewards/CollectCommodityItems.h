// Grants rewards of any type, including cards, customizers and chests. Used for quests, offers and the slot machine.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/economy/WeightedList.h"

class CustomizerItemBase;

/// Some items, such as "a card", leave open what the player gets. The command draws it at random and stores it in
/// CommodityItem::data, so that a dialog can show it.
class CollectCommodityItems : public CommandBase {
public:
    /// `source` tells analytics where the rewards come from. `sendPlayerUpdate` saves the player on the server.
    /// `updateLobbyBars` shows the amounts in the lobby's bars after `lobbyBarsUpdateDelay` seconds. If it is false,
    /// the bars show them when the command UpdateLobbyBarsTrueValue is next executed.
    CollectCommodityItems(std::vector<Ref<CommodityItem>> commodities, std::string source,
        bool sendPlayerUpdate = true, bool updateLobbyBars = true, double lobbyBarsUpdateDelay = 0);

    /// With true, chests are stored in ChestsData instead of being opened at once.
    void setStoreChests(bool store) { storeChests_ = store; }

    /// The rarity weights for card rewards that specify no rarity. The constructor fills in the usual weights.
    WeightedList<std::int32_t>& collectionRaritiesWeightedList() { return collectionRaritiesWeightedList_; }

protected:
    void startExecution() override;

private:
    void collect(CommodityItem& item);
    void collectPowerups(CommodityItem& item);
    void collectCards(CommodityItem& item);
    void collectCustomizers(CommodityItem& item);
    void collectSet(CommodityItem& item);
    void collectVoiceOvers(CommodityItem& item);
    void collectSpins(const CommodityItem& item);
    void collectChest(const CommodityItem& item);
    void grantCustomizer(CommodityItem& item, CustomizerItemBase* customizer);

    std::vector<Ref<CommodityItem>> commodities_;
    std::string source_;
    bool sendPlayerUpdate_;
    bool updateLobbyBars_;
    double lobbyBarsUpdateDelay_;
    bool storeChests_ = false;
    WeightedList<std::int32_t> collectionRaritiesWeightedList_;
};
