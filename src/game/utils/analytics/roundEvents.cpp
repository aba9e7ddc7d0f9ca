#include "game/utils/analytics/roundEvents.h"

#include "game/GameManager.h"
#include "game/models/Player.h"
#include "game/models/TutorialManager.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/Collection.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/roomClasses/Room.h"
#include "game/models/tournament/TournamentData.h"

namespace {

void addRoundID(DDNAEvent& event)
{
    event.addParamsField("matchID", Room::current() ? Room::current()->roundID() : Room::UNKNOWN_ROUND_ID);
}

void addMatch(DDNAEvent& event)
{
    const Collection* collection = gameManager()->tournamentData()->collection();
    event.addParamsField("matchType", "normal");
    event.addParamsField("matchName", collection ? collection->name() : "");
    event.addParamsField("isTutorial", !gameManager()->tutorialManager()->allTutorialLevelsPassed());
}

void addPowerup(Value& items, const std::string& name, std::int64_t amount)
{
    items.add(Value::object(
        {{"item", Value::object({{"itemAmount", amount}, {"itemName", name}, {"itemType", "powerup"}})}}));
}

void addCash(Value& currencies, std::uint32_t amount)
{
    currencies.add(Value::object({{"virtualCurrency",
        Value::object({{"virtualCurrencyAmount", amount}, {"virtualCurrencyName", "cash"},
            {"virtualCurrencyType", "GRIND"}})}}));
}

Value rewardProducts(const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes,
    const PowerupCounts& powerups)
{
    Value items = Value::list(), currencies = Value::list(), products = Value::object();
    for (const auto& prize : prizes)
        if (prize.type() == protocol::POWERUP)
            addPowerup(items, PowerupModel::getPowerupByID(prize.powerup_type()), prize.quantity());
        else if (prize.type() == protocol::CASH)
            addCash(currencies, prize.quantity());
    for (const auto& [name, count] : powerups)
        addPowerup(items, name, count);
    if (items.size())
        products.set("items", items);
    if (currencies.size())
        products.set("virtualCurrencies", currencies);
    return products;
}

}

DDNARoundStartedEvent::DDNARoundStartedEvent() : DDNAEvent("roundStarted")
{
    const Player* player = Player::current();
    const Room* room = Room::current();
    addRoundID(*this);
    addMatch(*this);
    addParamsField("gamesCount", player ? player->gamesCount() + 1 : 0);
    addParamsField("cardsPlayed", player ? player->cards().size() : 0);
    addParamsField("stakeMultiplier", room->stakeData()->multiplier);
    addParamsField("scoreStakeMultiplier", room->getPointsBonusForCurrentCards());
}

DDNARoundOverEvent::DDNARoundOverEvent(std::uint32_t gamesCount, std::uint32_t bingosInARound,
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes,
    const PowerupCounts& earnedPowerups, const std::optional<protocol::ChestWinMessage>& chestWin,
    std::uint32_t liveEventScoreEarned, std::int32_t cellsDaubed, std::uint32_t cardsPlayed,
    std::uint32_t xpEarned, std::int32_t stakeMultiplier, double scoreStakeMultiplier)
    : DDNAEvent("roundOver")
{
    addRoundID(*this);
    addMatch(*this);
    addParamsField("bingoNum", bingosInARound);
    addParamsField("chestType", ChestsData::chestTypeToString(chestWin ? chestWin->type() : -1));
    addParamsField("gamesCount", gamesCount);
    addParamsField("scoreEarned", liveEventScoreEarned);
    addParamsField("cellsDaubed", cellsDaubed);
    addParamsField("cardsPlayed", cardsPlayed);
    addParamsField("xpEarned", xpEarned);
    addParamsField("reward",
        Value::object(
            {{"rewardName", "roundReward"}, {"rewardProducts", rewardProducts(prizes, earnedPowerups)}}));
    addParamsField("stakeMultiplier", stakeMultiplier);
    addParamsField("scoreStakeMultiplier", scoreStakeMultiplier);
}

DDNACardBingoedEvent::DDNACardBingoedEvent(
    std::uint32_t placeInRound, bool x2, const std::string& pattern, std::size_t matchedPatterns)
    : DDNAEvent("cardBingoed")
{
    addParamsField("placeInRound", placeInRound);
    addParamsField("x2Active", x2);
    addParamsField("bingoPattern", pattern);
    addParamsField("bingoPatternsMatched", matchedPatterns);
    addRoundID(*this);
}

DDNAPowerupCollectedFromCell::DDNAPowerupCollectedFromCell(const std::string& powerup)
    : DDNAEvent("powerupCollectedFromCell")
{
    addParamsField("powerup", powerup);
    addRoundID(*this);
}
