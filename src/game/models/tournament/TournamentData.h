// The tournament that is on, and the next one once it is announced.
#pragma once
#include "game/models/tournament/LeagueData.h"
#include "runtime/core/Object.h"

class Collection;
struct CollectionEffects;

class TournamentData : public Object {
public:
    void deserialize(const protocol::SignInOkMessage& message);

    /// Its theme: the cards that can be won, and the effects of its complete pages. None when there are none.
    Collection* collection() const { return collection_; }
    const CollectionEffects* collectionEffects() const;

    std::uint32_t currentTournamentID() const { return currentTournamentID_; }
    const std::string& currentTournamentName() const { return currentTournamentName_; }
    std::uint32_t currentTier() const { return currentTier_; }
    /// Milliseconds of the server's time
    std::int64_t endsAt() const { return endsAt_; }
    void setEndsAt(std::int64_t time) { endsAt_ = time; }
    std::int64_t duration() const { return duration_; }
    // The same in seconds, rounded up
    std::int64_t endsAtSeconds() const { return (endsAt_ + 999) / 1000; }
    std::int64_t durationSeconds() const { return (duration_ + 999) / 1000; }

    // How the player stands. A rank of 0 is none.
    double currentLiveEventScore() const { return currentLiveEventScore_; }
    void setCurrentLiveEventScore(double score) { currentLiveEventScore_ = score; }
    std::uint32_t currentLiveEventRank() const { return currentLiveEventRank_; }
    void setCurrentLiveEventRank(std::uint32_t rank) { currentLiveEventRank_ = rank; }

    /// What so many cards cost at the stake that the player has chosen.
    std::uint32_t getCardCost(std::uint32_t cards) const;
    /// "No league" for a name that there is not.
    const LeagueData& getLeagueByName(const std::string& name) const;

    // The next tournament waits until the player has seen how this one ended.

    bool pendingTournamentChange() const { return pendingTournametInfo_.has_value(); }
    void setPendingData(const protocol::LiveEventInfoOkMessage& tournament,
        const protocol::CollectionInfoOkMessage& collection);
    void setDataToPending(bool clearEarnedScore = true);
    void tutorialForceChangeTournamentData(bool clearResult = false);

    /// Of the tournament that has just ended; none once it has been shown.
    const std::optional<protocol::TournamentResultMessage>& tournamentResultToShow() const
    {
        return tournamentResultToShow_;
    }

    void setTournamentResultToShow(const protocol::TournamentResultMessage& result)
    {
        tournamentResultToShow_ = result;
    }

    void clearResultToShow() { tournamentResultToShow_.reset(); }

    /// For developers: this tournament has ended with any winners, and another follows.
    void debugCreateTournamentResultToShow();

private:
    void apply(const protocol::LiveEventInfoOkMessage& tournament, bool clearEarnedScore);

    Ref<Collection> collection_;
    std::uint32_t currentTournamentID_ = 0;
    std::string currentTournamentName_;
    std::uint32_t currentTier_ = 0;
    std::int64_t endsAt_ = 0;
    std::int64_t duration_ = 0;
    double currentLiveEventScore_ = 0;
    std::uint32_t currentLiveEventRank_ = 0;
    std::map<std::string, LeagueData, std::less<>> leagues_;

    Ref<Collection> pendingCollection_;
    std::optional<protocol::LiveEventInfoOkMessage> pendingTournametInfo_;
    std::optional<protocol::TournamentResultMessage> tournamentResultToShow_;
};
