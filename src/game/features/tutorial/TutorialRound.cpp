#include "game/features/tutorial/TutorialRound.h"

#include "game/GameManager.h"
#include "game/core/DelayCallUtils.h"
#include "game/features/round/GameScreen.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/hud/GameUIPanel.h"
#include "game/features/round/hud/WinnersPane.h"
#include "game/features/tutorial/BingoedPlayers.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/features/tutorial/tutorialBalls.h"
#include "game/models/Player.h"
#include "game/models/room/Room.h"
#include "game/net/TimeService.h"
#include "runtime/core/random.h"

namespace {

struct RoundScript {
    int countdown; // seconds until the round starts
    std::uint32_t bingosTimerCount; // simulated bingos to wait for before the countdown
    CardPattern::List (*patterns)(); // the patterns that the balls are steered towards
};

/// Indexed by the number of rounds played.
constexpr std::array roundScripts{
    RoundScript{6, 0, &CardPattern::generateTutorialList},
    RoundScript{7, 0, [] { return CardPattern::generateRowsList(true); }},
    RoundScript{8, 0, [] { return CardPattern::generateColumnsList(true); }},
    RoundScript{10, 0, [] { return CardPattern::List(); }},
    RoundScript{6, 5, &CardPattern::generateCornersList},
};
constexpr RoundScript defaultScript{5, 0, [] { return CardPattern::List(); }};

const RoundScript& roundScript(std::uint32_t gamesCount)
{
    return gamesCount < roundScripts.size() ? roundScripts[gamesCount] : defaultScript;
}

struct FakeWinner {
    const char* facebookId; // a fake id
    const char* name;
    const char* avatar;
};

constexpr FakeWinner ROSIE{"1000000000000001", "Rosie", "avatars/random/10417.jpg"};
constexpr FakeWinner OTIS{"otis.nobody", "Otis", "avatars/random/10862.jpg"};

constexpr double FIRST_AWAITED_BINGO_DELAY = 1.5;
constexpr double BALL_INTERVAL = 4.6;
constexpr double WINNER_DELAY = 1.1;
constexpr double LEAVING_TIME = 4; // seconds within which the room's counters drop after a new winner

constexpr std::int32_t TUTORIAL_MIN_BALLS_BINGO_COUNT = 10;
constexpr std::int32_t MAX_BALLS_AFTER_FIRST_BINGO = 7;
// Probabilities. Balls usually alternate between hitting and missing the player's cards.
constexpr double TAKE_MATCH_BALL_RELATIVE_LAST_BALL_RATIO = 0.3; // the next ball is random instead
constexpr double TAKE_MATCH_BALL_RATIO = 0.5; // a random ball misses the cards
constexpr double OTHER_PATTERN_RATIO = 0.35; // one of the first three balls ignores the round's patterns

constexpr std::int32_t BINGO_SCORE = 200, SCORE_PER_SURPLUS_BALL = 20, MAX_SCORE_LOST = 160;

void addWinner(double delay, const std::optional<protocol::PlayerBingoedMessage>& message,
    const std::string& facebookId = "", const std::string& name = "", const std::string& avatar = "")
{
    if (const GameScreen* screen = GameScreen::current())
        screen->gameUI()->gameUIPanel()->winnersPane()->addTutorialPlayer(
            delay, message, facebookId, name, avatar);
}

void addWinner(double delay, const FakeWinner& winner)
{
    addWinner(delay, {}, winner.facebookId, winner.name, winner.avatar);
}

void addGuest(double delay)
{
    addWinner(delay, {}, "", "Guest " + std::to_string(1000 + randomIndex(999)));
}

/// Returns the count reduced by up to 5 at random.
std::int32_t randomizedCount(std::uint32_t count)
{
    constexpr std::uint32_t maxCount = 1'000'000;
    return std::int32_t(std::min(count, maxCount) - 5 * randomDouble());
}

}

TutorialRound::TutorialRound(std::uint32_t gamesCount, std::uint32_t ballsToBingo, BingoedPlayers* others)
    : gamesCount_(gamesCount)
    , others_(others)
    , roundMatchPatterns_(roundScript(gamesCount).patterns())
    , bingosTimerCount_(roundScript(gamesCount).bingosTimerCount)
{
    const double maxBalls =
        std::min<std::uint32_t>(ballsToBingo ? ballsToBingo : USUAL_BALLS_TO_BINGO, CardGrid::LAST_BALL);
    const double ratio = std::min(1.0, gamesCount / 4.0);
    constexpr std::int32_t minBalls = TUTORIAL_MIN_BALLS_BINGO_COUNT;
    tutorLevelBallsBingoCount_ =
        std::int32_t(std::min(maxBalls, minBalls + std::max(0.0, maxBalls - minBalls) * ratio));
    finishRoundBallsCount_ =
        tutorLevelBallsBingoCount_ + std::min(tutorLevelBallsBingoCount_, MAX_BALLS_AFTER_FIRST_BINGO);
}

TutorialRound::~TutorialRound() = default;

// Waiting for the round

void TutorialRound::wait()
{
    if (bingosTimerCount_ > 0)
        schedule(FIRST_AWAITED_BINGO_DELAY, &TutorialRound::countBingos);
    else
        countDown();
}

void TutorialRound::countBingos()
{
    if (--bingosTimerCount_ > 0)
        schedule(0.7 + randomDouble(), &TutorialRound::countBingos);
    else
        countDown();
}

void TutorialRound::countDown()
{
    const int seconds = roundScript(gamesCount_).countdown;
    roundStartTime_ = TimeService::serverTimeMs() + 1000 * seconds - 1;
    schedule(seconds + 0.001, &TutorialRound::start);
}

void TutorialRound::start()
{
    roundStartTime_ = 0;
    GameScreen* screen = GameScreen::current();
    Player* player = Player::current();
    Room* room = Room::current();
    if (!screen || !player || !room)
        return; // the game is reloading
    room->numbers().clear();
    room->bingoHistory().clear();
    room->setRoundID(TutorialManager::roundID(gamesCount_));
    player->clearBadBingoFinishTimes(room->roomType()->roomTypeName());
    setUpRoom();
    stopAddBallInteraction_ = false;
    screen->showGame(true);
    schedule(gamesCount_ == 0 ? 2 : 3, &TutorialRound::callBall);
}

void TutorialRound::stop()
{
    animationClock.cancel(next_);
    DelayCallUtils::cleanBundle(WinnersPane::DELAY_CALLS_BUNDLE);
    stopAddBallInteraction_ = true;
    roundStartTime_ = 0;
}

// Balls

void TutorialRound::callBall()
{
    if (stopAddBallInteraction_ || !Player::current() || !GameScreen::current())
        return; // the round has ended, or the game is reloading
    if (gamesCount_ == 0)
        callFirstRoundBall();
    else
        callLaterRoundBall();
    if (!stopAddBallInteraction_)
        schedule(BALL_INTERVAL, &TutorialRound::callBall);
}

/// Completes a diagonal on the first card, and hits a card once more if the player hasn't daubed the diagonal by then.
/// All later balls miss, so the player has unlimited time to claim the bingo.
void TutorialRound::callFirstRoundBall()
{
    constexpr std::int32_t missAfterBalls = 3, maxMatchedBalls = 5;
    const bool matches = !hasBingo() && ballsCount() != missAfterBalls && matchedBallCount_ < maxMatchedBalls;
    callTutorialBall({.onCards = matches,
        .blockedCardsToo = true,
        .patterns = roundMatchPatterns_,
        .allowFallback = false});
    countBall(matches);
    addFirstRoundWinners();
}

void TutorialRound::callLaterRoundBall()
{
    BallRequest request = nextBallRequest();
    if (matchedBallCount_ >= 3 && callPowerupBall())
        request.onCards = true;
    else
        callTutorialBall(request);
    countBall(request.onCards);

    if (ballsCount() >= tutorLevelBallsBingoCount_)
        addWinnerFromPool();
    if (ballsCount() >= finishRoundBallsCount_)
        return gameManager()->tutorialManager()->finishTutorialRound(roundBingosCount_ > 0);
    if (minimalBingoBallsCount_ == 0 && canHaveBingo())
        minimalBingoBallsCount_ = ballsCount();
}

/// Paces the balls so that a player who daubs everything has a bingo about when the first opponent wins.
BallRequest TutorialRound::nextBallRequest() const
{
    BallRequest patternBall{.patterns = roundMatchPatterns_}, alternatingBall{.onCards = !isLastBallMatched_};
    if (matchedBallCount_ <= 2)
        return randomDouble() > 1 - OTHER_PATTERN_RATIO ? BallRequest() : patternBall;
    if (matchedBallCount_ >= tutorLevelBallsBingoCount_)
        return alternatingBall;
    if (tutorLevelBallsBingoCount_ - ballsToMatchPattern(roundMatchPatterns_) - ballsCount() <= 0)
        return patternBall;
    if (randomDouble() > TAKE_MATCH_BALL_RELATIVE_LAST_BALL_RATIO)
        return alternatingBall;
    return {.onCards = randomDouble() > TAKE_MATCH_BALL_RATIO};
}

void TutorialRound::countBall(bool matched)
{
    isLastBallMatched_ = matched;
    ++(matched ? matchedBallCount_ : unMatchedBallCount_);
}

// Simulated opponents

void TutorialRound::setUpRoom()
{
    if (gamesCount_ == 0) {
        bingosLeft_ = 16 + std::int32_t(std::lround(10 * randomDouble()));
        playersCount_ = std::int32_t(std::lround(2.55 * bingosLeft_));
        cardsCount_ = std::int32_t(std::lround(1.95 * playersCount_));
        return;
    }
    bingosLeft_ = randomizedCount(others_->infoPanelAverageBingosLeft);
    playersCount_ = randomizedCount(others_->infoPanelAveragePlayersCount);
    cardsCount_ = randomizedCount(others_->infoPanelAverageCardsCount);
    bingosLeftDecrementStep_ = std::int32_t(
        std::lround(double(bingosLeft_) / (finishRoundBallsCount_ - tutorLevelBallsBingoCount_)));
}

void TutorialRound::addFirstRoundWinners()
{
    if (ballsCount() == 4) {
        addWinner(0.8, ROSIE);
        changeRoom(0.8, -1, 0, -1);
        addGuest(2.5);
        changeRoom(2.5, -1, 0, -1);
    } else if (ballsCount() == 5) {
        addWinner(1, OTIS);
        changeRoom(1, -1, -1, -1);
    } else if (ballsCount() > 5 && bingosLeft_ > 1) {
        addGuest(WINNER_DELAY);
        changeRoom(WINNER_DELAY, -1, 0, -1);
    }
}

void TutorialRound::addWinnerFromPool()
{
    addWinner(WINNER_DELAY, others_->take(winnersCount_ == 0 ? 1 : winnersCount_ < 4 ? 0.8 : 0.5));
    ++winnersCount_;
    const std::int32_t step = bingosLeftDecrementStep_;
    if (ballsCount() >= finishRoundBallsCount_)
        changeRoom(WINNER_DELAY, -step, -step, -step);
    else if (bingosLeft_ > 1)
        animationClock.delayedCall(WINNER_DELAY,
            {this, [this, steps = std::min(bingosLeft_ - 1, step)] { emptyRoomGradually(steps); }});
    else
        changeRoom(1, 0, -step, -step);
}

void TutorialRound::changeRoom(
    double delay, std::int32_t bingosLeft, std::int32_t players, std::int32_t cards)
{
    const auto change = [this, bingosLeft, players, cards] {
        bingosLeft_ = std::max(0, bingosLeft_ + bingosLeft);
        playersCount_ = std::max(0, playersCount_ + players);
        cardsCount_ = std::max(0, cardsCount_ + cards);
    };
    if (delay > 0)
        animationClock.delayedCall(delay, {this, change});
    else
        change();
}

void TutorialRound::emptyRoomGradually(std::int32_t steps)
{
    double time = 0;
    for (std::int32_t i = 0; i < steps; ++i)
        changeRoom(time += LEAVING_TIME / steps * randomDouble(), -1, -1, -1);
}

// The player's bingos

void TutorialRound::addAwardsForBingo(int cardIndex)
{
    const GameScreen* screen = GameScreen::current();
    const std::int32_t multiplier = screen ? screen->controller()->getX2Multiplier(cardIndex) : 1;
    const std::int32_t surplus = minimalBingoBallsCount_ > 0 ? ballsCount() - minimalBingoBallsCount_ : 0;
    Player* player = Player::current();
    player->setLiveEventScoreEarned(player->liveEventScoreEarned()
        + std::uint32_t(
            multiplier * BINGO_SCORE - std::min(MAX_SCORE_LOST, SCORE_PER_SURPLUS_BALL * surplus)));
    player->setCashEarnedFromRoundPrizes(
        player->cashEarnedFromRoundPrizes() + TutorialManager::getCashForBingo());
    ++roundBingosCount_;
}

void TutorialRound::addPlayerToWinners()
{
    const Player* player = Player::current();
    addWinner(0, {}, player->facebookId(), player->firstName().empty() ? "YOU!" : player->firstName());
    changeRoom(0, -1, 0, -1);
}
