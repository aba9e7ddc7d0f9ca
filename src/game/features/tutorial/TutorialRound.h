// A round that teaches the game. The player plays it by himself: the others only seem to be there, and what a server
// does in other rounds is done here.
#pragma once
#include "game/models/room/CardPattern.h"
#include "runtime/core/Clock.h"

class BingoedPlayers;
struct BallWish;

/// It ends silently when nobody holds it any more.
class TutorialRound : public Object {
public:
    /// In other rooms it takes so many balls until somebody wins. The player comes near that from round to round.
    static constexpr std::uint32_t USUAL_BALLS_TO_BINGO = 30;

    /// `gamesCount`: the rounds that he has had.
    TutorialRound(std::uint32_t gamesCount, std::uint32_t ballsToBingo, BingoedPlayers* others);
    ~TutorialRound() override;

    /// He has his cards, and waits. The round comes by itself.
    void wait();
    /// No more balls and winners. How it stands can still be seen.
    void stop();

    /// In milliseconds of the server's time; 0 when it runs, or while others still have to win so many bingos.
    std::int64_t roundStartTime() const { return roundStartTime_; }
    std::uint32_t bingosTimerCount() const { return bingosTimerCount_; }

    // What the player sees of the room
    std::uint32_t winnersCount() const { return winnersCount_; }
    std::uint32_t bingosLeft() const { return std::uint32_t(bingosLeft_); }
    std::uint32_t playersCount() const { return std::uint32_t(playersCount_); }
    std::uint32_t cardsCount() const { return std::uint32_t(cardsCount_); }

    /// One of his cards has a bingo. Earlier ones earn more.
    void addAwardsForBingo(int cardIndex);
    void addPlayerToWinners();

private:
    void countBingos();
    void countDown();
    void start();
    void setUpRoom();

    void callBall();
    void callFirstRoundBall();
    void callLaterRoundBall();
    BallWish nextWish() const;
    void countBall(bool matched);
    std::int32_t ballsCount() const { return matchedBallCount_ + unMatchedBallCount_; }

    void addFirstRoundWinners();
    void addWinnerFromPool();
    void changeRoom(double delay, std::int32_t bingosLeft, std::int32_t players, std::int32_t cards);
    void emptyRoomByAndBy(std::int32_t steps);

    void later(double seconds, void (TutorialRound::*step)())
    {
        next_ = animationClock.delayedCall(seconds, {this, step});
    }

    const std::uint32_t gamesCount_;
    Ref<BingoedPlayers> others_;
    const CardPattern::List roundMatchPatterns_;
    ClockId next_ = 0;
    bool stopAddBallInteraction_ = true;

    std::int64_t roundStartTime_ = 0;
    std::uint32_t bingosTimerCount_;

    std::int32_t tutorLevelBallsBingoCount_; // until the first of the others wins
    std::int32_t finishRoundBallsCount_; // until the last one does
    std::int32_t matchedBallCount_ = 0, unMatchedBallCount_ = 0; // meant for his cards, and the others
    bool isLastBallMatched_ = false;
    std::int32_t minimalBingoBallsCount_ = 0; // with which he could first have won; 0 while he could not
    std::uint32_t roundBingosCount_ = 0; // his own
    std::uint32_t winnersCount_ = 0;

    std::int32_t bingosLeft_ = 0, playersCount_ = 0, cardsCount_ = 0;
    std::int32_t bingosLeftDecrementStep_ = 0;
};
