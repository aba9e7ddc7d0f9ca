// Credits the player's earnings at the end of a round and shows the results.
#pragma once
#include "game/core/CommandBase.h"
#include "game/features/results/RoundResults.h"
#include "game/models/economy/CommodityItem.h"
#include "runtime/core/Clock.h"

class GameScreen;
class Player;

/// Credits immediately; the results open two seconds later. Spectators get no earnings or results.
class RoundOverCommand : public CommandBase {
public:
    /// `debugMode` treats the player as a participant even if they are a spectator.
    RoundOverCommand(
        GameScreen* gameScreen, const protocol::RoundOverMessage& roundOverMessage, bool debugMode = false);

protected:
    void startExecution() override;
    void stopInternal() override;

private:
    /// Adds the prizes in the server's message to the player's earnings of this round.
    void countPrizes(Player& player) const;
    void applyBonuses(Player& player, double pointsBonus);
    void awardChest();
    void report(const Player& player, const PowerupCounts& earnedPowerups, double pointsBonus) const;
    void onScoreUpdate(const protocol::LiveEventScoreUpdateOkMessage& message);
    /// Plays the announcer's comment on the player's round.
    void speak() const;
    void showResults();
    void stopListening();

    Weak<GameScreen> gameScreen_;
    RoundResults results_;
    bool debugMode_;
    ClockId speaking_ = 0, showing_ = 0;
};
