// Third-party analytics events for a round.
#pragma once
#include "game/analytics/DDNAEvent.h"
#include "game/models/economy/CommodityItem.h"

DDNAEvent DDNARoundStartedEvent();
/// Reports the round's results and rewards. `chestWin` is empty if no chest was won.
DDNAEvent DDNARoundOverEvent(std::uint32_t gamesCount, std::uint32_t bingosInARound,
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes,
    const PowerupCounts& earnedPowerups, const std::optional<protocol::ChestWinMessage>& chestWin,
    std::uint32_t liveEventScoreEarned, std::int32_t cellsDaubed, std::uint32_t cardsPlayed,
    std::uint32_t xpEarned, std::int32_t stakeMultiplier, double scoreStakeMultiplier);
/// Reports a bingo on one of the player's cards. `pattern` is the first matched pattern.
DDNAEvent DDNACardBingoedEvent(
    std::uint32_t placeInRound, bool x2, const std::string& pattern, std::size_t matchedPatterns);
DDNAEvent DDNAPowerupCollectedFromCell(const std::string& powerup);
