// Gives the player cash, dust, score or power-ups that the server has named.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/powerups/PowerupDropTable.h"

/// Ends when the reward has been shown.
class CollectCommodityItem : public CommandBase {
public:
    /// Power-ups are drawn from the table.
    CollectCommodityItem(CommodityItem* item, std::string source,
        PowerupDropTable* powerupDropTable = nullptr, bool updateLobbyBars = true,
        double lobbyBarsUpdateDelay = 0);

    /// Seconds
    void setAnimationDuration(double duration) { animationDuration_ = duration; }
    /// For who gives several things, and then sends one update for all.
    void setDoNotSendPlayerUpdate(bool doNotSend) { doNotSendPlayerUpdate_ = doNotSend; }
    /// None for what is no power-up.
    const std::optional<PowerupCounts>& powerupDropResult() const { return powerupDropResult_; }

    /// False for what is no cash, no dust and no score.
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
