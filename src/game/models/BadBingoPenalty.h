// A claim without a bingo locks its card for a while.
#pragma once
#include "runtime/core/Object.h"

class Player;

/// Each such claim of a round locks for longer, whichever card it was made with. Times are the server's, in milliseconds.
class BadBingoPenalty {
public:
    static constexpr int BAD_BINGO_TIMER_INCREMENT = 5000;

    BadBingoPenalty(Player* player, std::string roomTypeName, std::uint32_t cardId);

    /// So many false claims there were in this round.
    int count() const;
    /// The card stays locked until finishTime().
    void begin(int count, std::int64_t now);
    std::int64_t finishTime() const;

    /// "0:05"
    static std::string timeLeft(std::int64_t finishTime, std::int64_t now);

private:
    Ref<Player> player_;
    std::string roomTypeName_;
    std::uint32_t cardId_;
};
