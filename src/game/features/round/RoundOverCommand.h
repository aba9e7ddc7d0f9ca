// A round has ended: the player gets what he has earned in it, and sees it.
#pragma once
#include "game/core/CommandBase.h"
#include "game/features/results/RoundResults.h"
#include "game/models/economy/CommodityItem.h"
#include "runtime/core/Clock.h"

class GameScreen;
class Player;

/// All of it is his at once; the results open two seconds later. For an onlooker next to nothing happens.
class RoundOverCommand : public CommandBase {
public:
    /// With `debugMode` the player took part, whatever the server knows of it.
    RoundOverCommand(
        GameScreen* gameScreen, const protocol::RoundOverMessage& roundOverMessage, bool debugMode = false);

protected:
    void startExecution() override;
    void stopInternal() override;

private:
    void countPrizes(Player& player) const;
    void applyBonuses(Player& player, double pointsBonus);
    void awardChest();
    void report(const Player& player, const PowerupCounts& earnedPowerups, double pointsBonus) const;
    void onScoreUpdate(const protocol::LiveEventScoreUpdateOkMessage& message);
    void speak() const;
    void showResults();
    void stopListening();

    Weak<GameScreen> gameScreen_;
    RoundResults results_;
    bool debugMode_;
    ClockId speaking_ = 0, showing_ = 0;
};
