#include "runtime/controls/ScrollAxis.h"

namespace {

// A glide looks finished after this many time constants.
constexpr double ratesToRest = 6;
// The decay rate of a fling's speed.
constexpr double friction = 2;

constexpr double still = 0.5, slow = 10;

}

double ScrollAxis::nearestInside(double position) const
{
    return endless_ ? position : std::clamp(position, 0.0, end_);
}

void ScrollAxis::pull(double distance, double elasticity)
{
    const auto beyond = [this](double position) { return position - nearestInside(position); };
    if (motion_ != Motion::pulled) {
        motion_ = Motion::pulled;
        const double free = elasticity > 0 ? beyond(position_) / elasticity : 0;
        pulled_ = measured_ = nearestInside(position_) + free;
        velocity_ = 0;
    }
    pulled_ += distance;
    position_ = nearestInside(pulled_) + beyond(pulled_) * elasticity;
}

ScrollAxis::Rest ScrollAxis::thrown() const
{
    return {position_ + velocity_ / friction, ratesToRest / friction};
}

void ScrollAxis::glideTo(const Rest& rest)
{
    motion_ = Motion::gliding;
    from_ = position_;
    to_ = rest.place;
    time_ = 0;
    firstVelocity_ = velocity_;
    rate_ = ratesToRest / std::max(rest.seconds, 0.01);
    // With a lower rate, the initial speed would overshoot the target.
    if (to_ != from_)
        rate_ = std::max(rate_, velocity_ / (to_ - from_));
}

void ScrollAxis::moveTo(double place, double seconds)
{
    if (seconds <= 0) {
        stop();
        position_ = place;
        return;
    }
    motion_ = Motion::ordered;
    from_ = position_;
    to_ = place;
    time_ = 0;
    length_ = seconds;
}

void ScrollAxis::stop()
{
    motion_ = Motion::none;
    velocity_ = 0;
}

void ScrollAxis::advance(double seconds, double elasticSeconds)
{
    time_ += seconds;
    if (motion_ == Motion::pulled && seconds > 0) {
        const double now = (pulled_ - std::exchange(measured_, pulled_)) / seconds;
        velocity_ += (now - velocity_) * 0.6;
    } else if (motion_ == Motion::ordered) {
        position_ = from_ + (to_ - from_) * ease(Ease::out, std::min(1.0, time_ / length_));
        if (time_ >= length_)
            stop();
    } else if (motion_ == Motion::gliding) {
        // A critically damped spring.
        const double away = from_ - to_, push = firstVelocity_ + rate_ * away;
        const double fading = std::exp(-rate_ * time_);
        const double left = (away + push * time_) * fading;
        position_ = to_ + left;
        velocity_ = push * fading - rate_ * left;
        const bool past = nearestInside(position_) != position_;
        if (past && nearestInside(to_) != to_)
            glideTo({nearestInside(position_), elasticSeconds});
        else if (std::abs(left) < still && std::abs(velocity_) < slow)
            moveTo(to_, 0);
    }
}
