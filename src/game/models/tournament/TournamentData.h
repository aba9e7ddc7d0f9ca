// The current tournament, and the next one once it is announced.
#pragma once
#include "game/models/tournament/LeagueData.h"
#include "runtime/core/Object.h"

class Collection;
struct CollectionEffects;

class TournamentData : public Object {
public:
    void deserialize(const protocol::SignInOkMessage& message);

    /// The tournament's theme, which determines the collectable cards and page bonuses. Null if there are no
    /// collections.
    Collection* collection() const { return collection_; }
    /// The bonuses for the completed pages of collection(). Null if there is no collection.
    const CollectionEffects* collectionEffects() const;

    std::uint32_t currentTournamentID() const { return currentTournamentID_; }
    const std::string& currentTournamentName() const { return currentTournamentName_; }
    /// The price of one card, before any discount and before multiplication by the stake.
    std::uint32_t currentTier() const { return currentTier_; }
    /// When the tournament ends by the server's clock, as Unix time in milliseconds.
    std::int64_t endsAt() const { return endsAt_; }
    void setEndsAt(std::int64_t time) { endsAt_ = time; }
    /// In milliseconds.
    std::int64_t duration() const { return duration_; }
    // endsAt() and duration() in seconds, rounded up
    std::int64_t endsAtSeconds() const { return (endsAt_ + 999) / 1000; }
    std::int64_t durationSeconds() const { return (duration_ + 999) / 1000; }

    // The player's standing. Rank 0 means unranked.
    double currentLiveEventScore() const { return currentLiveEventScore_; }
    void setCurrentLiveEventScore(double score) { currentLiveEventScore_ = score; }
    std::uint32_t currentLiveEventRank() const { return currentLiveEventRank_; }
    void setCurrentLiveEventRank(std::uint32_t rank) { currentLiveEventRank_ = rank; }

    /// Returns the price of `cards` cards at the selected stake.
    std::uint32_t getCardCost(std::uint32_t cards) const;
    /// Returns "No league" for an unknown name.
    const LeagueData& getLeagueByName(const std::string& name) const;

    // The next tournament stays pending until the player has seen the results of this one.

    bool pendingTournamentChange() const { return pendingTournametInfo_.has_value(); }
    /// Stores the next tournament.
    void setPendingData(const protocol::LiveEventInfoOkMessage& tournament,
        const protocol::CollectionInfoOkMessage& collection);
    /// Makes the pending tournament the current one. `clearEarnedScore` resets the score that the player
    /// earned in the last round (Player::liveEventScoreEarned()).
    void setDataToPending(bool clearEarnedScore = true);
    /// For the tutorial: makes the pending tournament, if any, the current one. Keeps the score of the player's last
    /// round. `clearResult` also calls clearResultToShow().
    void tutorialForceChangeTournamentData(bool clearResult = false);

    /// The result of the tournament that has just ended; empty once it has been shown.
    const std::optional<protocol::TournamentResultMessage>& tournamentResultToShow() const
    {
        return tournamentResultToShow_;
    }

    void setTournamentResultToShow(const protocol::TournamentResultMessage& result)
    {
        tournamentResultToShow_ = result;
    }

    void clearResultToShow() { tournamentResultToShow_.reset(); }

    /// Developer tool: ends this tournament with generated winners and announces another.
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
