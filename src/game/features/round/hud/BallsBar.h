// The row of called balls at the top of the screen. The newest is large, and the older ones follow in order.
#pragma once
#include "runtime/controls/Control.h"
#include "runtime/core/Resettable.h"
#include "runtime/core/Timers.h"

class Ball;
class GameUIPanel;
class Image;

/// The owner sets the width, and the bar shows as many balls as fit. Balls that arrive too quickly are queued.
class BallsBar : public Control {
public:
    // The scale of all balls but the newest, which has scale 1
    static constexpr double NORMAL_BALL_SCALE = 0.745;
    static constexpr double NORMAL_BALL_SCALE_TABLET = 0.65;
    static constexpr double BALL_ANIMATION_DURATION = 0.4; // seconds
    static constexpr int QUEUE_TIMER_INTERVAL = 500; // milliseconds between checks of the queue

    /// Debug switch: in an offline round, tapping the newest ball calls another one.
    static inline Resettable<bool> DEBUG_TAKE_BALL_NUMBER_BY_CLICK{false};

    explicit BallsBar(GameUIPanel* gameUIPanel);
    ~BallsBar() override;

    /// `number` is from 1 to 75. Without `animate`, the ball appears at once and is not announced. That is for balls
    /// that were called before the player joined.
    void addBall(std::uint32_t number, bool animate = true);
    /// Removes all shown and queued balls. With `isStartGame`, also redoes the layout for the new round.
    void reset(bool isStartGame);

    /// Newest first.
    const std::vector<Ref<Ball>>& balls() const { return balls_; }

    void dispose() override;

protected:
    void initialize() override;
    void draw() override;

private:
    struct QueuedBall {
        std::uint32_t number;
        bool animate;
    };

    void onTouch(Event& event);
    void resize();
    void processQueue();
    void resumeQueue();
    void showBall(const QueuedBall& queued);
    void placeBall(std::size_t index);
    void animateBall(std::size_t index);
    void dropIn(Ball* ball);
    void onDroppedIn();
    double xOfBall(std::size_t index) const;
    double alphaOfBall(std::size_t index) const;

    Weak<GameUIPanel> gameUIPanel_;
    Ref<Image> lastBallBackground_; // behind the newest ball
    Ref<View> ballsLayer_, labelsLayer_;
    std::vector<Ref<Ball>> balls_;
    std::deque<QueuedBall> queue_;
    TimerId queueTimer_ = 0;
    bool isAnimationInProgress_ = false;
    std::size_t ballsMaxCount_ = 1;
    double normalBallScale_ = NORMAL_BALL_SCALE;
    double ballSize_ = 0; // the size of an older ball, including the gap
    double ballY_ = 0;
};
