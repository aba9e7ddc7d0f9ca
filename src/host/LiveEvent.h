// The running tournament and the change to the next one. Times are in milliseconds since the Unix epoch.
#pragma once
#include "host/Accounts.h"
#include "host/Leaderboard.h"

namespace host {

class LiveEvent {
public:
    /// Resumes the event stored in the file, or starts the first one if there is no file.
    LiveEvent(const DataSet& data, Accounts& accounts, std::string file, std::int64_t now);

    /// The card collection that belongs to the tournament.
    std::uint32_t collectionId() const { return tournament().collection_id(); }
    /// Returns the event's data, with the player's own score and rank.
    protocol::LiveEventInfoOkMessage info(const Account& account) const;
    std::int64_t endsAt() const { return std::int64_t(progress_.event_ends_at()); }

    /// Updates the player's row on the leaderboard after a sign-in, which may have added a social network id.
    void signedIn(const Account& account) { board_.refresh(account.player()); }

    /// Stores each participant's result in their account and starts the next event.
    void finish(std::int64_t now);
    /// Returns the player's stored tournament result. A player without one gets the previous tournament's top
    /// ranks, with place 0 and no prize.
    protocol::TournamentResultMessage resultOf(const Account& account) const;

    /// Adds the score of a round and returns the player's old and new position. `climb` is for testing: it moves the
    /// player up by that many places, or down if negative, whatever the score.
    protocol::LiveEventScoreUpdateOkMessage addScore(Account& account,
        const protocol::LiveEventScoreUpdateMessage& earned, std::optional<int> climb, Dice& dice);
    /// Returns the requested ranks of the leaderboard, or those around the player if the request names none.
    protocol::LiveEventLeaderboardsOkMessage page(
        const Account& account, const protocol::LiveEventLeaderboardsMessage& request) const;

private:
    void begin(std::uint64_t id, std::int64_t now);
    void fillBoard();
    const Tournament& tournament() const;
    /// Returns the player's place in a finished tournament whose result they haven't claimed yet.
    std::optional<Leaderboard::Position> finalPosition(const Account& account, std::uint32_t eventId) const;
    protocol::EventPrizeMessage prize(std::uint32_t rank) const;

    const DataSet& data_;
    Accounts& accounts_;
    std::string file_;
    Progress progress_;
    Leaderboard board_;
    protocol::TournamentResultMessage lastTop_; // the top ranks of the previous tournament
};

/// The number of bots on the leaderboard. Some of these bots also play in the rounds.
constexpr int BOTS = 299;
constexpr int AVATARS = 24; // avatars/1.png to avatars/24.png

/// Returns the player record of a bot, with an avatar and without a social network id. `number` selects the bot, from 0
/// to BOTS - 1.
protocol::PlayerMessage makeBot(const DataSet& data, int number);

}
