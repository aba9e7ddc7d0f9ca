// Gives the player a reward of any kinds, and tells with each item what he got for it.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/economy/WeightedList.h"

class CustomizerItemBase;

class CollectCommodityItems : public CommandBase {
public:
    CollectCommodityItems(std::vector<Ref<CommodityItem>> commodities, std::string source,
        bool sendPlayerUpdate = true, bool updateLobbyBars = true, double lobbyBarsUpdateDelay = 0);

    /// Chests are kept for later rather than opened at once.
    void setStoreChests(bool store) { storeChests_ = store; }

    /// How likely a card is of which rarity, when the reward does not say.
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
    void collectChest(const CommodityItem& item);
    void give(CommodityItem& item, CustomizerItemBase* customizer);

    std::vector<Ref<CommodityItem>> commodities_;
    std::string source_;
    bool sendPlayerUpdate_;
    bool updateLobbyBars_;
    double lobbyBarsUpdateDelay_;
    bool storeChests_ = false;
    WeightedList<std::int32_t> collectionRaritiesWeightedList_;
};
