// Events of a round for the third-party analytics service (DDNA in names).
#pragma once
#include "game/analytics/DDNAEvent.h"
#include "game/models/economy/CommodityItem.h"

DDNAEvent DDNARoundStartedEvent();
/// Reports the round's results and rewards. `gamesCount` is the number of rounds that the player has ever played.
/// `chestWin` is empty if no chest was won. `scoreStakeMultiplier` is the stake's multiplier for tournament points.
DDNAEvent DDNARoundOverEvent(std::uint32_t gamesCount, std::uint32_t bingosInARound,
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes,
    const PowerupCounts& earnedPowerups, const std::optional<protocol::ChestWinMessage>& chestWin,
    std::uint32_t liveEventScoreEarned, std::int32_t cellsDaubed, std::uint32_t cardsPlayed,
    std::uint32_t xpEarned, std::int32_t stakeMultiplier, double scoreStakeMultiplier);
/// Reports a bingo on one of the player's cards. `placeInRound` is 1 for the first bingo of all players, `x2` is
/// whether the x2 power-up was active on the card, and `pattern` is the first matched pattern.
DDNAEvent DDNACardBingoedEvent(
    std::uint32_t placeInRound, bool x2, const std::string& pattern, std::size_t matchedPatterns);
/// Reports that the player daubed a cell with a power-up on it.
DDNAEvent DDNAPowerupCollectedFromCell(const std::string& powerup);
