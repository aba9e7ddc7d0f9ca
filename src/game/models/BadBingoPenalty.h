// The temporary lock on a card after a false bingo claim (a "bad bingo").
#pragma once
#include "runtime/core/Object.h"

class Player;

/// The first false claim in a round locks its card for 5 seconds, the second for 10, and so on, whichever cards they
/// are on. Times are server milliseconds.
class BadBingoPenalty {
public:
    /// The milliseconds by which each lock is longer than the one before.
    static constexpr int BAD_BINGO_TIMER_INCREMENT = 5000;

    /// `cardId` is the card to lock. `roomTypeName` is the type of the room in which the round is played; `player`
    /// stores the locks separately for each room type.
    BadBingoPenalty(Player* player, std::string roomTypeName, std::uint32_t cardId);

    /// Returns the number of false claims in this round, on all cards.
    int count() const;
    /// Records a false claim that follows `count` earlier ones, and locks the card until finishTime().
    void begin(int count, std::int64_t now);
    /// Returns the time at which the card's lock ends, or 0 if the card has not been locked in this round.
    std::int64_t finishTime() const;

    /// Formats the remaining time as "0:05".
    static std::string timeLeft(std::int64_t finishTime, std::int64_t now);

private:
    Ref<Player> player_;
    std::string roomTypeName_;
    std::uint32_t cardId_;
};
