// Grants the cash, dust, tournament score and power-ups of a server message, such as a tournament prize. Use
// CollectCommodityItems for rewards that can include cards, customizers or chests.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/powerups/PowerupDropTable.h"

class CollectCommodities : public CommandBase {
public:
    using Commodities = google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>;

    /// `source` tells analytics where the commodities come from.
    /// The power-ups are drawn at random from `powerupDropTable`, whatever type the message names. Without a table,
    /// no power-ups are granted. With `updateLobbyBars`, the lobby's bars show the new amounts after
    /// `lobbyBarsUpdateDelay` seconds.
    CollectCommodities(Commodities commodities, std::string source,
        PowerupDropTable* powerupDropTable = nullptr, bool updateLobbyBars = true,
        double lobbyBarsUpdateDelay = 0);

    /// Returns the power-ups drawn for the last power-up item of the message; empty if there was none.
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
