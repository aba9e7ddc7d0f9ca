// A tutorial round. It is simulated locally: the opponents are fake, and this class does the server's job.
#pragma once
#include "game/models/room/CardPattern.h"
#include "runtime/core/Clock.h"

class BingoedPlayers;
struct BallRequest;

/// Stops silently when the last reference is released.
class TutorialRound : public Object {
public:
    /// The typical number of balls until the first bingo in a live room. Tutorial rounds gradually approach it.
    static constexpr std::uint32_t USUAL_BALLS_TO_BINGO = 30;

    /// `gamesCount` is the number of rounds already played. `ballsToBingo` is the number of balls until the first
    /// opponent wins in the fifth and final tutorial round; in earlier rounds it takes fewer. 0 means
    /// USUAL_BALLS_TO_BINGO. `others` supplies the opponents.
    TutorialRound(std::uint32_t gamesCount, std::uint32_t ballsToBingo, BingoedPlayers* others);
    ~TutorialRound() override;

    /// Called when the player has bought cards. Starts the round after a countdown.
    void wait();
    /// Stops calling balls and adding winners. The counters stay readable.
    void stop();

    /// The server time, in milliseconds, at which the round will start. 0 until bingosTimerCount() has reached 0, and
    /// again once the round has started.
    std::int64_t roundStartTime() const { return roundStartTime_; }
    /// The simulated number of bingos left in the previous round, counted down while the player waits.
    std::uint32_t bingosTimerCount() const { return bingosTimerCount_; }

    // The simulated room's counters
    std::uint32_t winnersCount() const { return winnersCount_; }
    std::uint32_t bingosLeft() const { return std::uint32_t(bingosLeft_); }
    std::uint32_t playersCount() const { return std::uint32_t(playersCount_); }
    std::uint32_t cardsCount() const { return std::uint32_t(cardsCount_); }

    /// Grants cash and tournament points for the player's bingo. A quick bingo earns more points.
    void addAwardsForBingo(int cardIndex);
    /// Called when the player has a bingo. Shows the player in the list of winners, and reduces bingosLeft() and
    /// cardsCount() by 1.
    void addPlayerToWinners();

private:
    void countBingos();
    void countDown();
    void start();
    void setUpRoom();

    void callBall();
    void callFirstRoundBall();
    void callLaterRoundBall();
    BallRequest nextBallRequest() const;
    void countBall(bool matched);
    std::int32_t ballsCount() const { return matchedBallCount_ + unMatchedBallCount_; }

    void addFirstRoundWinners();
    void addWinnerFromPool();
    /// Adds the numbers, which can be negative, to the simulated room's counters after the delay.
    void changeRoom(double delay, std::int32_t bingosLeft, std::int32_t players, std::int32_t cards);
    void emptyRoomGradually(std::int32_t steps);

    void schedule(double seconds, void (TutorialRound::*step)())
    {
        next_ = animationClock.delayedCall(seconds, {this, step});
    }

    const std::uint32_t gamesCount_;
    Ref<BingoedPlayers> others_;
    const CardPattern::List roundMatchPatterns_; // the balls are chosen to complete these
    ClockId next_ = 0;
    bool stopAddBallInteraction_ = true; // no balls are called

    std::int64_t roundStartTime_ = 0;
    std::uint32_t bingosTimerCount_;

    std::int32_t tutorLevelBallsBingoCount_; // balls until the first opponent wins
    std::int32_t finishRoundBallsCount_; // balls until the last opponent wins
    std::int32_t matchedBallCount_ = 0, unMatchedBallCount_ = 0; // balls meant to hit and to miss the cards
    bool isLastBallMatched_ = false;
    std::int32_t minimalBingoBallsCount_ = 0; // the ball count at which a bingo first became possible, or 0
    std::uint32_t roundBingosCount_ = 0; // the player's own bingos
    std::uint32_t winnersCount_ = 0;

    std::int32_t bingosLeft_ = 0, playersCount_ = 0, cardsCount_ = 0;
    /// How many bingos the opponents take with each ball, once the first opponent has won.
    std::int32_t bingosLeftDecrementStep_ = 0;
};
