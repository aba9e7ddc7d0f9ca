#include "game/models/tournament/TournamentData.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/core/rounding.h"
#include "game/logging/sosTrace.h"
#include "game/models/Player.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/game/GameData.h"
#include "game/models/room/Room.h"

#include <charconv>

namespace {

/// Falls back to the first collection if the id is unknown.
Collection* collectionOf(const protocol::CollectionInfoOkMessage& info)
{
    const CollectionsData* collections = gameManager()->collectionsData();
    if (Collection* collection = collections->getCollectionByID(std::int32_t(info.collection_id())))
        return collection;
    sosTrace("No collection set for tournament! Selecting a random one.", SOSLog::ERROR);
    if (!collections->collectionList().empty())
        return collections->collectionList().front();
    sosTrace("No collections deserialized!", SOSLog::FATAL);
    return nullptr;
}

}

void TournamentData::deserialize(const protocol::SignInOkMessage& message)
{
    collection_ = collectionOf(message.collection_info());
    for (const auto& reward : message.static_data().tournament_place_rewards())
        leagues_[reward.league()] = LeagueData::fromTournamentPlaceRewardDataMessage(reward);

    // The sign-in supersedes any tournament announced earlier.
    pendingTournametInfo_.reset();
    if (message.has_tournament_info())
        apply(message.tournament_info(), true);
    tournamentResultToShow_.reset();
    if (message.has_tournament_result())
        tournamentResultToShow_ = message.tournament_result();
}

const CollectionEffects* TournamentData::collectionEffects() const
{
    return collection_ ? &collection_->collectionEffects() : nullptr;
}

void TournamentData::apply(const protocol::LiveEventInfoOkMessage& tournament, bool clearEarnedScore)
{
    const std::uint64_t start = tournament.live_event_starts_at(), end = tournament.live_event_ends_at();
    endsAt_ = std::int64_t(end);
    duration_ = end > start ? std::max<std::int64_t>(std::int64_t(end - start), 0) : 0;
    currentLiveEventScore_ = double(tournament.live_event_score());
    currentLiveEventRank_ = tournament.live_event_rank();
    currentTournamentName_ = tournament.live_event_name();
    currentTournamentID_ = std::uint32_t(tournament.live_event_id());
    currentTier_ = tournament.live_event_tier();
    if (clearEarnedScore && Player::current())
        Player::current()->setLiveEventScoreEarned(0);
}

std::uint32_t TournamentData::getCardCost(std::uint32_t cards) const
{
    const double discount = collection_ ? collection_->collectionEffects().cardDiscountMod() : 1;
    const StakeData* stake =
        Room::current() ? Room::current()->stakeData() : gameManager()->gameData()->getDefaultStake();
    return toUint32(cards * roundDown(currentTier_ * discount) * stake->multiplier);
}

const LeagueData& TournamentData::getLeagueByName(const std::string& name) const
{
    static const LeagueData noLeague{"No league", {}, "-"};
    const auto found = leagues_.find(name);
    if (found != leagues_.end())
        return found->second;
    sosTrace("No league data with name \"" + name + "\"", SOSLog::ERROR);
    return noLeague;
}

void TournamentData::setPendingData(
    const protocol::LiveEventInfoOkMessage& tournament, const protocol::CollectionInfoOkMessage& collection)
{
    pendingTournametInfo_ = tournament;
    pendingCollection_ = collectionOf(collection);
}

void TournamentData::setDataToPending(bool clearEarnedScore)
{
    if (!pendingTournamentChange())
        return;
    collection_ = std::move(pendingCollection_);
    apply(*std::exchange(pendingTournametInfo_, {}), clearEarnedScore);
    Game::dispatchEvent(Game::COLLECTION_EFFECTS_UPDATED); // card prices may have changed too
}

void TournamentData::tutorialForceChangeTournamentData(bool clearResult)
{
    if (pendingTournamentChange())
        setDataToPending(false);
    if (clearResult)
        clearResultToShow();
}

void TournamentData::debugCreateTournamentResultToShow()
{
    protocol::TournamentResultMessage result;
    auto* prize = result.add_event_prizes();
    // A random id, because each event pays only once: the running tournament's id would block its real prize.
    prize->set_event_id(toUint32(randomDouble() * std::numeric_limits<std::uint32_t>::max()));
    prize->set_place(1);
    prize->set_score(toUint32(currentLiveEventScore_));
    auto* cash = prize->mutable_prize_payload()->add_payload();
    cash->set_type(protocol::CASH);
    cash->set_quantity(100);
    for (int place = 0; place < 3; ++place) {
        protocol::PlayerMessage* winner = result.add_top()->mutable_player();
        const std::uint32_t id = toUint32(randomDouble() * std::numeric_limits<std::uint32_t>::max());
        std::array<char, 8> name{};
        std::to_chars(name.begin(), name.end(), id, 36);
        winner->set_player_id(id);
        winner->set_first_name(name.data());
    }
    setTournamentResultToShow(result);

    protocol::LiveEventInfoOkMessage next;
    next.set_live_event_id(currentTournamentID_ + 1);
    next.set_live_event_name(currentTournamentName_);
    next.set_live_event_tier(currentTier_);
    next.set_live_event_starts_at(std::uint64_t(endsAt_));
    next.set_live_event_ends_at(std::uint64_t(endsAt_ + duration_));
    protocol::CollectionInfoOkMessage theme;
    for (const auto& collection : gameManager()->collectionsData()->collectionList())
        if (collection != collection_)
            theme.set_collection_id(std::uint32_t(collection->id()));
    setPendingData(next, theme);
}
