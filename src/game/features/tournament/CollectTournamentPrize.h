// Grants a tournament's prize and claims it with the server.
#pragma once
#include "game/core/CommandBase.h"

/// Does nothing if the event's prize was granted since the sign-in. The amounts stay reserved for the lobby bars.
class CollectTournamentPrize : public CommandBase {
public:
    explicit CollectTournamentPrize(protocol::EventPrizeMessage prize) : prize_(std::move(prize)) { }

protected:
    void startExecution() override;

private:
    protocol::EventPrizeMessage prize_;
};
