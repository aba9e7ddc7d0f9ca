// Grants rewards of any type, and stores the randomly picked cards, customizers or power-ups in each item's
// `data`.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/economy/WeightedList.h"

class CustomizerItemBase;

class CollectCommodityItems : public CommandBase {
public:
    CollectCommodityItems(std::vector<Ref<CommodityItem>> commodities, std::string source,
        bool sendPlayerUpdate = true, bool updateLobbyBars = true, double lobbyBarsUpdateDelay = 0);

    /// Stores chests for later instead of opening them at once.
    void setStoreChests(bool store) { storeChests_ = store; }

    /// The rarity weights for card rewards that specify no rarity.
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
    void grantCustomizer(CommodityItem& item, CustomizerItemBase* customizer);

    std::vector<Ref<CommodityItem>> commodities_;
    std::string source_;
    bool sendPlayerUpdate_;
    bool updateLobbyBars_;
    double lobbyBarsUpdateDelay_;
    bool storeChests_ = false;
    WeightedList<std::int32_t> collectionRaritiesWeightedList_;
};
