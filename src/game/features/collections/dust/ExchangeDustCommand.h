// Buys a super chest (protocol::SUPER) with dust and opens it over the current dialog.
#pragma once
#include "game/core/CommandBase.h"

/// Fails, and changes nothing, unless canExchange() is true.
class ExchangeDustCommand : public CommandBase {
public:
    /// Returns whether the chest has a price (at least 1 dust) and the player can pay it.
    static bool canExchange();

    explicit ExchangeDustCommand(Callback<> onChestClosed = {}) : onChestClosed_(std::move(onChestClosed)) { }

protected:
    void startExecution() override;

private:
    Callback<> onChestClosed_;
};
