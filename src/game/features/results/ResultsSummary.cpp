#include "game/features/results/ResultsSummary.h"

#include "game/GameManager.h"
#include "game/core/rounding.h"
#include "game/models/Player.h"
#include "game/models/game/GameData.h"
#include "game/models/room/Room.h"
#include "runtime/core/numbers.h"
#include "runtime/core/random.h"

namespace {

int quantityOf(const std::vector<protocol::CommodityItemMessage>& rewards, int type)
{
    const auto found = std::ranges::find(rewards, type, &protocol::CommodityItemMessage::type);
    return found == rewards.end() ? 0 : toInt32(double(found->quantity()));
}

std::string bingosText(std::uint32_t bingos, bool noEmptyChestSlot)
{
    if (bingos == 0)
        return "NO BINGOS";
    if (noEmptyChestSlot)
        return "NO SLOT";
    return std::to_string(bingos) + (bingos == 1 ? " BINGO" : " BINGOS");
}

}

ResultsSummary::ResultsSummary(const RoundResults& results)
    : xpEarned(results.xpEarned)
    , levelCash(quantityOf(results.levelRewards, protocol::CASH))
    , levelPowerups(quantityOf(results.levelRewards, protocol::POWERUP))
{
    const Player& player = *Player::current();
    countScore();
    countExperience();
    cash = player.cashEarned();
    powerups = player.powerupsEarned();
    bingos = bingosText(player.bingosInARound(), results.noEmptyChestSlot);
}

void ResultsSummary::countScore()
{
    const Room& room = *Room::current();
    score = toInt32(Player::current()->liveEventScoreEarned());
    if (room.stakeData()->multiplier <= 1)
        return;
    const double bonus = room.getPointsBonusForCurrentCards();
    scoreWithBonus = std::exchange(score, toInt32(roundDown(score / bonus)));
    bonusText = "+" + std::to_string(std::lround((bonus - 1) * 100)) + "%";
}

// The earned XP has already been credited.
void ResultsSummary::countExperience()
{
    const GameData& data = *gameManager()->gameData();
    const std::uint32_t after = Player::current()->xpCount(), before = after - std::min(after, xpEarned);
    level = data.getLevelForXp(after);
    isLevelUp = level > data.getLevelForXp(before);
    xpBefore = data.getRatioForXp(before);
    xpAfter = data.getRatioForXp(after);
}

void ResultsSummary::generateDebugExperience()
{
    xpBefore = 0.2;
    xpAfter = 0.3;
    xpEarned = 50;
    isLevelUp = randomIndex(2) == 1;
}
