// Grants a tournament's prize and claims it with the server.
#pragma once
#include "game/core/CommandBase.h"

/// Does nothing if this tournament's prize has already been granted since sign-in. The amounts are credited
/// at once, but the lobby bars show them only later (see ReservedCount).
class CollectTournamentPrize : public CommandBase {
public:
    explicit CollectTournamentPrize(protocol::EventPrizeMessage prize) : prize_(std::move(prize)) { }

protected:
    void startExecution() override;

private:
    protocol::EventPrizeMessage prize_;
};
