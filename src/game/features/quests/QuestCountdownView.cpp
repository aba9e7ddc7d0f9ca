#include "game/features/quests/QuestCountdownView.h"

#include "game/core/StringUtils.h"
#include "game/features/quests/questCardParts.h"
#include "game/net/TimeService.h"
#include "runtime/core/Clock.h"

using namespace questCard;

namespace {

constexpr std::int64_t POLL_INTERVAL_MS = 100;
constexpr std::int64_t SECONDS_PER_DAY = 86400;
constexpr double PLAQUE_WIDTH = 252, PLAQUE_HEIGHT = 57, CLOCK_X = -100;
constexpr double TEXT_BOX_WIDTH = 300;

XTextFieldStyle timeStyle(int fontSize)
{
    auto style = XTextFieldStyle::getWalrus(fontSize, WHITE, HAlign::left);
    style.evenDigits = true;
    return style;
}

}

QuestCountdownView::QuestCountdownView()
{
    timerLabelBg_ = addPlate(this, "quests/bordered_bg", areaAround({}, 0, 33));
    timerBg_ = addIcon(this, "controls/clock_bg", {CLOCK_X, 0});
    timerArrow_ = addIcon(this, "controls/clock_arrow", {CLOCK_X, 0});
    timerArrow_->setPivotY(px(12));
    timerArrow_->setRotation(radians(45));
    timerLabel_ = addLabel(this, timeStyle(36), areaAround({}, TEXT_BOX_WIDTH, PLAQUE_HEIGHT));
    timerLabel_->setScaleX(1.5);
    timerLabel_->setScaleY(0);
}

void QuestCountdownView::tweenAppear(double delay)
{
    animationClock.tween(timerLabelBg_, 0.25, Ease::outBack)
        .to(WIDTH, px(PLAQUE_WIDTH))
        .to(HEIGHT, px(PLAQUE_HEIGHT))
        .after(delay + 0.3);
    animationClock.tween(timerLabel_, 0.2, Ease::outBack).to(SCALE_X, 1).to(SCALE_Y, 1).after(delay + 0.5);
    animationClock.tween(timerBg_, 0.1, Ease::out)
        .to(SCALE, 1.3)
        .after(delay + 0.35)
        .then(0.1, Ease::out)
        .to(SCALE, 1);
}

void QuestCountdownView::start(std::int64_t finishTime)
{
    finishTime_ = finishTime;
    if (finishTime <= TimeService::serverTime())
        return updateTime(0, false);
    timer_ = timers.start(POLL_INTERVAL_MS, {this, &QuestCountdownView::evaluate});
    evaluate();
}

void QuestCountdownView::stop()
{
    timers.stop(std::exchange(timer_, 0));
}

void QuestCountdownView::hideClock()
{
    stop();
    for (View* view : std::initializer_list<View*>{timerBg_, timerArrow_, timerLabel_})
        view->setVisible(false);
}

const std::string& QuestCountdownView::text() const
{
    return timerLabel_->text();
}

void QuestCountdownView::evaluate()
{
    const std::int64_t remaining = finishTime_ - TimeService::serverTime();
    if (std::exchange(lastTimeoutValue_, remaining) == remaining)
        return;
    updateTime(std::max<std::int64_t>(0, remaining), true);
    if (remaining <= 0)
        stop();
}

void QuestCountdownView::updateTime(std::int64_t seconds, bool turnHand)
{
    if (gameManager()->deactivated() || !stage())
        return;
    const std::int64_t days = seconds / SECONDS_PER_DAY;
    timerLabel_->setTextStyle(timeStyle(days == 0 ? 36 : days < 10 ? 31 : 29));
    timerLabel_->setText((days > 0 ? std::to_string(days) + "d " : "")
        + StringUtils::formatTime(std::int32_t(seconds % SECONDS_PER_DAY)));
    centerText(px(days > 0 ? 20 : 18));
    if (turnHand)
        animationClock.tween(timerArrow_, 1.2, Ease::outElastic)
            .to(ROTATION, timerArrow_->rotation() + radians(72))
            .after(0.1);
}

/// Ignores small changes of width, so that the text does not jitter.
void QuestCountdownView::centerText(double shift)
{
    const Rect text = timerLabel_->textBounds();
    if (lastTimerLabelWidth_ && std::abs(text.width - *lastTimerLabelWidth_) <= px(14))
        return;
    lastTimerLabelWidth_ = text.width;
    timerLabel_->setPivotX(text.x + text.width / 2);
    timerLabel_->setX(shift);
}
