#include "game/analytics/roundEvents.h"

#include "game/GameManager.h"
#include "game/analytics/DDNARewardsHelper.h"
#include "game/features/tutorial/TutorialChest.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/Collection.h"
#include "game/models/room/Room.h"
#include "game/models/tournament/TournamentData.h"

namespace {

/// Adds the fields that the events for the start and the end of a round have in common.
DDNAEvent& addMatch(DDNAEvent& event)
{
    const Collection* collection = gameManager()->tournamentData()->collection();
    event.addParamsField("matchType", "normal");
    event.addParamsField("matchName", collection ? collection->name() : "");
    event.addParamsField("isTutorial", !gameManager()->tutorialManager()->allTutorialLevelsPassed());
    return event.addRoundID();
}

/// Tutorial rounds award fixed chest types.
std::int32_t chestType(const std::optional<protocol::ChestWinMessage>& chestWin)
{
    const TutorialManager* tutorial = gameManager()->tutorialManager();
    if (!tutorial->allTutorialLevelsPassed())
        return tutorial->getChestParameters().type;
    return chestWin ? chestWin->type() : -1;
}

}

DDNAEvent DDNARoundStartedEvent()
{
    const Player* player = Player::current();
    const Room* room = Room::current();
    DDNAEvent event{"roundStarted",
        {{"gamesCount", player ? player->gamesCount() + 1 : 0},
            {"cardsPlayed", player ? player->cards().size() : 0},
            {"stakeMultiplier", room->stakeData()->multiplier},
            {"scoreStakeMultiplier", room->getPointsBonusForCurrentCards()}}};
    return addMatch(event);
}

DDNAEvent DDNARoundOverEvent(std::uint32_t gamesCount, std::uint32_t bingosInARound,
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes,
    const PowerupCounts& earnedPowerups, const std::optional<protocol::ChestWinMessage>& chestWin,
    std::uint32_t liveEventScoreEarned, std::int32_t cellsDaubed, std::uint32_t cardsPlayed,
    std::uint32_t xpEarned, std::int32_t stakeMultiplier, double scoreStakeMultiplier)
{
    DDNAEvent event{"roundOver",
        {{"bingoNum", bingosInARound}, {"chestType", ChestsData::chestTypeToString(chestType(chestWin))},
            {"gamesCount", gamesCount}, {"scoreEarned", liveEventScoreEarned}, {"cellsDaubed", cellsDaubed},
            {"cardsPlayed", cardsPlayed}, {"xpEarned", xpEarned},
            {"reward", DDNARewardsHelper::createRewardObject("roundReward", prizes, earnedPowerups)},
            {"stakeMultiplier", stakeMultiplier}, {"scoreStakeMultiplier", scoreStakeMultiplier}}};
    return addMatch(event);
}

DDNAEvent DDNACardBingoedEvent(
    std::uint32_t placeInRound, bool x2, const std::string& pattern, std::size_t matchedPatterns)
{
    return DDNAEvent("cardBingoed",
        {{"placeInRound", placeInRound}, {"x2Active", x2}, {"bingoPattern", pattern},
            {"bingoPatternsMatched", matchedPatterns}})
        .addRoundID();
}

DDNAEvent DDNAPowerupCollectedFromCell(const std::string& powerup)
{
    return DDNAEvent("powerupCollectedFromCell", {{"powerup", powerup}}).addRoundID();
}
