// Grants one commodity: cash, dust, score or random power-ups. Use CollectCommodityItems for rewards of other types.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/powerups/PowerupDropTable.h"

/// Grants the commodity immediately, but finishes later, to leave time for the caller's animation of the reward. See
/// setAnimationDuration().
class CollectCommodityItem : public CommandBase {
public:
    /// `source` tells analytics where the commodity comes from.
    /// Power-ups are drawn at random from `powerupDropTable`. Without a table, none are granted.
    /// `updateLobbyBars` shows the amount in the lobby's bars, after `lobbyBarsUpdateDelay` seconds. If it is false,
    /// the amount stays reserved until UpdateLobbyBarsTrueValue is executed.
    CollectCommodityItem(CommodityItem* item, std::string source,
        PowerupDropTable* powerupDropTable = nullptr, bool updateLobbyBars = true,
        double lobbyBarsUpdateDelay = 0);

    /// Sets how many seconds after the grant the command finishes.
    void setAnimationDuration(double duration) { animationDuration_ = duration; }
    /// For callers that grant several items and then save the player on the server once.
    void setDoNotSendPlayerUpdate(bool doNotSend) { doNotSendPlayerUpdate_ = doNotSend; }
    /// Returns the power-ups drawn; empty unless the item is a power-up.
    const std::optional<PowerupCounts>& powerupDropResult() const { return powerupDropResult_; }

    /// Grants cash, dust or score. Returns false for any other type.
    static bool grantBalance(const CommodityItem& item, const std::string& source);

protected:
    void startExecution() override;

private:
    Ref<CommodityItem> item_;
    std::string source_;
    Ref<PowerupDropTable> powerupDropTable_;
    bool updateLobbyBars_;
    double lobbyBarsUpdateDelay_;
    double animationDuration_ = 1;
    bool doNotSendPlayerUpdate_ = false;
    std::optional<PowerupCounts> powerupDropResult_;
};
