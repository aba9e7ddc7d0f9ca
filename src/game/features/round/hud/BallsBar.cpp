#include "game/features/round/hud/BallsBar.h"

#include "game/GameManager.h"
#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCardsViewNew.h"
#include "game/features/round/hud/Ball.h"
#include "game/features/round/hud/GameUIPanel.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/session/WatchdogContainer.h"
#include "game/ui/ResizeUtils.h"
#include "runtime/core/Clock.h"

namespace {

// Design pixels (720p)
constexpr double BACKGROUND_SIZE = 159;
constexpr double BALL_SIZE = 161;
constexpr double NEWEST_BALL_SPACE = 160;
constexpr double NEWEST_BALL_POSITION = 3;

struct BarLayout {
    double secondBallX;
    double aboveCards; // the gap between an older ball and the cards
    double highestBallY;
};

constexpr BarLayout PHONE_LAYOUT{145, 32, -21};
constexpr BarLayout TABLET_LAYOUT{138, 40, -29};
constexpr double LOWEST_BALL_Y = -1;

const BarLayout& barLayout()
{
    return layoutHelper()->isLargeScreen() ? TABLET_LAYOUT : PHONE_LAYOUT;
}

}

BallsBar::BallsBar(GameUIPanel* gameUIPanel) : gameUIPanel_(gameUIPanel)
{
    lastBallBackground_ = addChild(make<Image>(commonTexture("balls/last_ball_background")));
    lastBallBackground_->setScale9Grid(ResizeUtils::getScaledRect(11, 11, 1, 1));
    lastBallBackground_->setWidth(BACKGROUND_SIZE * pxScale());
    lastBallBackground_->setHeight(BACKGROUND_SIZE * pxScale());
    setSizeInternal(lastBallBackground_->width(), lastBallBackground_->height());
    lastBallBackground_->addEventListener(TOUCH, {this, &BallsBar::onTouch});
}

BallsBar::~BallsBar() = default;

void BallsBar::initialize()
{
    ballsLayer_ = addChild(make<View>());
    labelsLayer_ = addChild(make<View>());
    ballsLayer_->setTouchable(false);
    labelsLayer_->setTouchable(false);
    gameManager()->addEventListener(GameManager::EVENT_CONNECTION_RESTORED, {this, &BallsBar::resumeQueue});
}

void BallsBar::dispose()
{
    timers.stop(queueTimer_);
    gameManager()->removeEventListener(
        GameManager::EVENT_CONNECTION_RESTORED, {this, &BallsBar::resumeQueue});
    Control::dispose();
}

void BallsBar::onTouch(Event& event)
{
    if (!DEBUG_TAKE_BALL_NUMBER_BY_CLICK || !event.data<Touches>().on(lastBallBackground_, TouchPhase::began))
        return;
    event.stopImmediatePropagation();
    TutorialManager::addBallToGame();
}

void BallsBar::addBall(std::uint32_t number, bool animate)
{
    if (!queue_.empty() && !timers.running(queueTimer_))
        queueTimer_ = timers.start(QUEUE_TIMER_INTERVAL, {this, &BallsBar::processQueue});
    queue_.push_back({number, animate});
    invalidate(DATA);
}

void BallsBar::reset(bool isStartGame)
{
    queue_.clear();
    for (const Ref<Ball>& ball : balls_)
        ball->removeChildren();
    balls_.clear();
    isAnimationInProgress_ = false;
    timers.stop(queueTimer_);
    if (isStartGame)
        invalidate(SIZE);
}

void BallsBar::draw()
{
    if (isInvalid(SIZE))
        resize();
    processQueue();
}

void BallsBar::resize()
{
    normalBallScale_ = layoutHelper()->isLargeScreen() ? NORMAL_BALL_SCALE_TABLET : NORMAL_BALL_SCALE;
    ballSize_ = normalBallScale_ * BALL_SIZE * pxScale();
    const double cardsTop = gameUIPanel_->gameUI()->gameCardsView()->topY();
    ballY_ = std::clamp(cardsTop - barLayout().aboveCards * gameUILayoutScale() - ballSize_ * scale(),
        barLayout().highestBallY * pxScale(), LOWEST_BALL_Y * pxScale());
    // The watchdog continues to check the server's status replies, but no longer checks for overdue balls.
    gameManager()->watchdogs()->connectionWatchdog()->stopBallTimer();
    ballsMaxCount_ = std::size_t(std::max(0.0, (ownWidth() - NEWEST_BALL_SPACE * pxScale()) / ballSize_)) + 1;

    isAnimationInProgress_ = false;
    for (std::size_t i = 0; i < balls_.size(); ++i) {
        animationClock.removeTweens(balls_[i]);
        placeBall(i);
    }
}

void BallsBar::resumeQueue()
{
    if (queue_.empty() || timers.running(queueTimer_))
        return;
    processQueue();
    queueTimer_ = timers.start(QUEUE_TIMER_INTERVAL, {this, &BallsBar::processQueue});
}

void BallsBar::processQueue()
{
    while (!queue_.empty() && !isAnimationInProgress_) {
        if (std::ranges::none_of(queue_, &QueuedBall::animate))
            while (queue_.size() > ballsMaxCount_)
                queue_.pop_front();
        const QueuedBall next = queue_.front();
        queue_.pop_front();
        showBall(next);
    }
}

void BallsBar::showBall(const QueuedBall& queued)
{
    auto ball = make<Ball>(queued.number);
    ball->show(ballsLayer_, labelsLayer_);
    balls_.insert(balls_.begin(), ball);
    if (queued.animate && queue_.empty() && gameUIPanel_->visible())
        SoundManager::instance()->playBallNumber(int(queued.number));
    for (std::size_t i = 0; i < balls_.size(); ++i)
        queued.animate ? animateBall(i) : placeBall(i);
    while (balls_.size() > ballsMaxCount_ + 1) {
        balls_.back()->removeChildren();
        balls_.pop_back();
    }
}

double BallsBar::xOfBall(std::size_t index) const
{
    return double(index - 1) * ballSize_ + barLayout().secondBallX * pxScale();
}

double BallsBar::alphaOfBall(std::size_t index) const
{
    if (index == 0 || index + 1 < ballsMaxCount_)
        return 1;
    return index < ballsMaxCount_ ? 0.5 : 0;
}

void BallsBar::placeBall(std::size_t index)
{
    Ball* ball = balls_[index];
    ball->setScale(index == 0 ? 1 : normalBallScale_);
    ball->setAlpha(alphaOfBall(index));
    if (index == 0)
        ball->setPosition(NEWEST_BALL_POSITION * pxScale(), NEWEST_BALL_POSITION * pxScale());
    else
        ball->setPosition(xOfBall(index), ballY_);
}

void BallsBar::animateBall(std::size_t index)
{
    Ball* ball = balls_[index];
    if (index == 0)
        return dropIn(ball);
    const bool wasNewest = index == 1;
    auto& tween =
        animationClock.tween(ball, wasNewest ? BALL_ANIMATION_DURATION * 2 / 3 : BALL_ANIMATION_DURATION,
            wasNewest ? Ease::in : Ease::inOut);
    tween.to(BALL_SCALE, normalBallScale_).to(BALL_X, xOfBall(index)).to(BALL_Y, ballY_);
    if (wasNewest)
        ball->labelAlphaTween();
    else
        tween.to(BALL_ALPHA, alphaOfBall(index));
}

void BallsBar::dropIn(Ball* ball)
{
    isAnimationInProgress_ = true;
    const double position = NEWEST_BALL_POSITION * pxScale();
    ball->setScaleX(0.75);
    ball->setPosition(position, -ball->ballImage()->pivotY() - 9 * pxScale());
    animationClock.tween(ball, 0.15, Ease::in)
        .to(BALL_Y, position)
        .then(0.07, Ease::out)
        .to(BALL_SCALE_X, 1.2)
        .to(BALL_SCALE_Y, 0.83)
        .to(BALL_Y, 15 * pxScale())
        .then(0.15, Ease::outBack)
        .to(BALL_SCALE_X, 1)
        .to(BALL_SCALE_Y, 1)
        .to(BALL_Y, position)
        .onComplete({this, &BallsBar::onDroppedIn});
}

void BallsBar::onDroppedIn()
{
    isAnimationInProgress_ = false;
    if (!timers.running(queueTimer_))
        processQueue(); // show the next ball if it was queued during the animation
}
