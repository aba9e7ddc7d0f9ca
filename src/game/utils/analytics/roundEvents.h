// What happens to the player in a round.
#pragma once
#include "game/models/universal/CommodityItem.h"
#include "game/utils/analytics/DDNAEvent.h"

struct DDNARoundStartedEvent : DDNAEvent {
    DDNARoundStartedEvent();
};

/// With what he has got for it. The chest is the message's own; none stands for no chest.
struct DDNARoundOverEvent : DDNAEvent {
    DDNARoundOverEvent(std::uint32_t gamesCount, std::uint32_t bingosInARound,
        const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes,
        const PowerupCounts& earnedPowerups, const std::optional<protocol::ChestWinMessage>& chestWin,
        std::uint32_t liveEventScoreEarned, std::int32_t cellsDaubed, std::uint32_t cardsPlayed,
        std::uint32_t xpEarned, std::int32_t stakeMultiplier, double scoreStakeMultiplier);
};

/// One of his cards has won. The pattern is the first of those that it has.
struct DDNACardBingoedEvent : DDNAEvent {
    DDNACardBingoedEvent(
        std::uint32_t placeInRound, bool x2, const std::string& pattern, std::size_t matchedPatterns);
};

struct DDNAPowerupCollectedFromCell : DDNAEvent {
    explicit DDNAPowerupCollectedFromCell(const std::string& powerup);
};
