#include "game/net/TimeService.h"

#include "game/Constants.h"
#include "game/logging/sosTrace.h"
#include "runtime/core/time.h"

TimeService::TimeService()
{
    resume();
}

std::int64_t TimeService::serverTimeMs()
{
    if (const auto time = instance()->currentServerTime_)
        return *time;
    sosTrace("Time is NaN", SOSLog::ERROR);
    return wallTime();
}

std::uint32_t TimeService::serverTime()
{
    return std::uint32_t((serverTimeMs() + 999) / 1000);
}

void TimeService::setCurrentServerTime(std::int64_t milliseconds)
{
    currentServerTime_ = std::max(currentServerTime_.value_or(milliseconds), milliseconds);
}

void TimeService::startTimer()
{
    stopTimer();
    timer_ = timers.start(Constants::ONE_SECOND_INTERVAL_MILLIS, {this, &TimeService::advanceClock});
}

void TimeService::stopTimer()
{
    timers.stop(timer_);
}

void TimeService::advanceClock()
{
    if (currentServerTime_)
        *currentServerTime_ += Constants::ONE_SECOND_INTERVAL_MILLIS;
}

void TimeService::addOneSecondCallback(const Callback<>& callback)
{
    instance()->oneSecondCallbacks_.addCallback(callback);
}

void TimeService::removeOneSecondCallback(const Callback<>& callback)
{
    instance()->oneSecondCallbacks_.removeCallback(callback);
}

bool TimeService::hasOneSecondCallback(const Callback<>& callback)
{
    return instance()->oneSecondCallbacks_.hasCallback(callback);
}

void TimeService::pause()
{
    timers.stop(oneSecondTimer_);
}

void TimeService::resume()
{
    pause();
    oneSecondTimer_ = timers.start(Constants::ONE_SECOND_INTERVAL_MILLIS, {this, &TimeService::tick});
}

void TimeService::tick()
{
    oneSecondCallbacks_.executeAllCallbacks();
}
