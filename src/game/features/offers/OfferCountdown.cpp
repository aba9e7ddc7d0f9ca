#include "game/features/offers/OfferCountdown.h"

#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/net/TimeService.h"

namespace {

constexpr std::int64_t DAY = 86400;
constexpr double RECENTER_THRESHOLD = 18; // design pixels; smaller changes would make the text shake

}

OfferCountdown::OfferCountdown(const Format& format, std::int64_t timeEnd, Callback<> onExpired)
    : XTextField(
          800 * pxScale(), 50 * pxScale(), XTextFieldStyle::getWalrus(format.fontSize, WHITE, HAlign::left))
    , format_(format)
    , timeEnd_(timeEnd)
    , onExpired_(std::move(onExpired))
{
    setTouchable(false);
    setPivotY(height() / 2);
    show(remaining());
    timer_ = timers.start(100, {this, &OfferCountdown::tick});
}

std::string OfferCountdown::textFor(const Format& format, std::int64_t seconds)
{
    std::string text = format.prefix;
    if (seconds >= DAY)
        text += std::to_string(seconds / DAY) + " " + format.dayUnit + " ";
    return text + StringUtils::formatTime(std::int32_t(seconds % DAY));
}

std::int64_t OfferCountdown::remaining() const
{
    return std::max<std::int64_t>(timeEnd_ - TimeService::serverTime(), 0);
}

void OfferCountdown::tick()
{
    const std::int64_t seconds = remaining();
    if (seconds != lastTimeoutValue_ && stage() && !gameManager()->deactivated())
        show(seconds);
    if (seconds > 0)
        return;
    timers.stop(timer_);
    onExpired_();
}

void OfferCountdown::show(std::int64_t seconds)
{
    lastTimeoutValue_ = seconds;
    setText(textFor(format_, seconds));
    const double textWidth = textBounds().width;
    if (std::abs(textWidth - lastTimerLabelWidth_) <= RECENTER_THRESHOLD * pxScale())
        return;
    lastTimerLabelWidth_ = textWidth;
    setPivotX(std::round(textWidth / 2));
}
