#include "game/models/BadBingoPenalty.h"

#include "game/core/StringUtils.h"
#include "game/models/Player.h"

namespace {

/// Added so that the countdown starts at the full number of seconds.
constexpr int ALMOST_A_SECOND = 999;

}

BadBingoPenalty::BadBingoPenalty(Player* player, std::string roomTypeName, std::uint32_t cardId)
    : player_(player), roomTypeName_(std::move(roomTypeName)), cardId_(cardId)
{
}

int BadBingoPenalty::count() const
{
    return player_->getBadBingoTimeCoefficient(roomTypeName_, cardId_);
}

void BadBingoPenalty::begin(int count, std::int64_t now)
{
    player_->setBadBingoTimeCoefficient(roomTypeName_, cardId_, count + 1);
    player_->setBadBingoFinishTime(
        roomTypeName_, cardId_, now + BAD_BINGO_TIMER_INCREMENT * (count + 1) + ALMOST_A_SECOND);
}

std::int64_t BadBingoPenalty::finishTime() const
{
    return player_->getBadBingoFinishTime(roomTypeName_, cardId_);
}

std::string BadBingoPenalty::timeLeft(std::int64_t finishTime, std::int64_t now)
{
    const auto seconds = std::int32_t(std::max<std::int64_t>(0, finishTime - now) / 1000);
    return std::to_string(seconds / 60 % 60) + ":" + StringUtils::padWithZeroes(seconds % 60, 2);
}
