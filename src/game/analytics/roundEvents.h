// Functions that create the analytics events of a round. The caller sends them to the third-party service (DDNA in
// names) with AnalyticsManager::sendDeltaDNAEvent().
#pragma once
#include "game/analytics/DDNAEvent.h"
#include "game/models/economy/CommodityItem.h"

DDNAEvent DDNARoundStartedEvent();
/// The end of a round, with its results and rewards. `gamesCount` is the number of rounds that the player has ever
/// played. `chestWin` is empty if no chest was won. `scoreStakeMultiplier` is the stake's multiplier for tournament
/// points.
DDNAEvent DDNARoundOverEvent(std::uint32_t gamesCount, std::uint32_t bingosInARound,
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes,
    const PowerupCounts& earnedPowerups, const std::optional<protocol::ChestWinMessage>& chestWin,
    std::uint32_t liveEventScoreEarned, std::int32_t cellsDaubed, std::uint32_t cardsPlayed,
    std::uint32_t xpEarned, std::int32_t stakeMultiplier, double scoreStakeMultiplier);
/// A bingo on one of the player's cards. `placeInRound` is 1 for the first bingo of all players, `x2` is
/// whether the x2 power-up was active on the card, and `pattern` is the first matched pattern.
DDNAEvent DDNACardBingoedEvent(
    std::uint32_t placeInRound, bool x2, const std::string& pattern, std::size_t matchedPatterns);
/// A daub on a cell with a power-up.
DDNAEvent DDNAPowerupCollectedFromCell(const std::string& powerup);
