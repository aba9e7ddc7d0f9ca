// Grants a list of commodities from a server message.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/powerups/PowerupDropTable.h"

class CollectCommodities : public CommandBase {
public:
    using Commodities = google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>;

    /// Power-ups are picked at random from `powerupDropTable`, regardless of the kind in the message.
    CollectCommodities(Commodities commodities, std::string source,
        PowerupDropTable* powerupDropTable = nullptr, bool updateLobbyBars = true,
        double lobbyBarsUpdateDelay = 0);

    /// The power-ups drawn for the last power-up item; empty if there was none.
    const std::optional<PowerupCounts>& powerupDropResult() const { return powerupDropResult_; }

protected:
    void startExecution() override;

private:
    Commodities commodities_;
    std::string source_;
    Ref<PowerupDropTable> powerupDropTable_;
    bool updateLobbyBars_;
    double lobbyBarsUpdateDelay_;
    std::optional<PowerupCounts> powerupDropResult_;
};
