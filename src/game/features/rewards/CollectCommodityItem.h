// Grants one commodity: cash, dust, score or power-ups.
#pragma once
#include "game/core/CommandBase.h"
#include "game/models/economy/CommodityItem.h"
#include "game/models/powerups/PowerupDropTable.h"

/// Grants at once, and finishes after the animation duration.
class CollectCommodityItem : public CommandBase {
public:
    /// Power-ups are picked at random from `powerupDropTable`.
    CollectCommodityItem(CommodityItem* item, std::string source,
        PowerupDropTable* powerupDropTable = nullptr, bool updateLobbyBars = true,
        double lobbyBarsUpdateDelay = 0);

    /// In seconds.
    void setAnimationDuration(double duration) { animationDuration_ = duration; }
    /// For callers that grant several items and then send a single player update.
    void setDoNotSendPlayerUpdate(bool doNotSend) { doNotSendPlayerUpdate_ = doNotSend; }
    /// Empty unless the item is a power-up.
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
