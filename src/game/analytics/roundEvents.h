// What the hosted statistics hear of a round.
#pragma once
#include "game/analytics/DDNAEvent.h"
#include "game/models/economy/CommodityItem.h"

DDNAEvent DDNARoundStartedEvent();
/// With what the player has got for it. The chest is the message's own; none stands for no chest.
DDNAEvent DDNARoundOverEvent(std::uint32_t gamesCount, std::uint32_t bingosInARound,
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes,
    const PowerupCounts& earnedPowerups, const std::optional<protocol::ChestWinMessage>& chestWin,
    std::uint32_t liveEventScoreEarned, std::int32_t cellsDaubed, std::uint32_t cardsPlayed,
    std::uint32_t xpEarned, std::int32_t stakeMultiplier, double scoreStakeMultiplier);
/// One of his cards has won. The pattern is the first of those that it has.
DDNAEvent DDNACardBingoedEvent(
    std::uint32_t placeInRound, bool x2, const std::string& pattern, std::size_t matchedPatterns);
DDNAEvent DDNAPowerupCollectedFromCell(const std::string& powerup);
