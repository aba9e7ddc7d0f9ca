#include "game/ui/effects/FlaresShineHelper.h"

#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/core/random.h"

#include <numbers>
#include <numeric>

using std::numbers::pi;

FlaresShineHelper::FlaresShineHelper(
    View* container, Texture texture, double defaultX, double defaultY, double scaleMax)
    : container_(container)
    , texture_(std::move(texture))
    , defaultPosition_{std::trunc(defaultX), std::trunc(defaultY)}
    , scaleMax_(scaleMax)
{
}

void FlaresShineHelper::setCoordinatesList(
    const std::vector<Point>& coordinates, double shiftX, double shiftY, double multiplier)
{
    coordinates_.clear();
    showIndexes_.clear();
    for (const Point& each : coordinates)
        coordinates_.push_back(
            {(each.x * multiplier + shiftX) * pxScale(), (each.y * multiplier + shiftY) * pxScale()});
}

void FlaresShineHelper::play(int timeToNext, double shineTime, bool random)
{
    timers.stop(timer_);
    shineTime_ = shineTime;
    randomPlay_ = random;
    timer_ = timers.start(timeToNext, {this, &FlaresShineHelper::showFlare});
}

void FlaresShineHelper::stop(bool instantStop)
{
    timers.stop(timer_);
    if (instantStop)
        for (const auto& flare : flares_)
            flare->setVisible(false);
}

void FlaresShineHelper::showFlare()
{
    // Timers run in the background but tweens don't, so flares would pile up.
    if (coordinates_.empty() || !container_ || gameManager()->deactivated())
        return;
    const Point position = nextPosition();
    Image* flare = freeFlare();
    flare->setVisible(true);
    flare->setScale(0);
    flare->setPosition(defaultPosition_.x + position.x, defaultPosition_.y + position.y);
    flare->setRotation(randomDouble() * pi);
    container_->addChild(Ref(flare));
    // The second half continues rotating from where the first ends.
    animationClock.tween(flare, shineTime_ / 2)
        .to(SCALE, scaleMax_)
        .to(ROTATION, flare->rotation() + pi / 16)
        .onComplete({flare, [flare, time = shineTime_ / 2] {
        animationClock.tween(flare, time)
            .to(SCALE, 0)
            .to(ROTATION, flare->rotation() + pi * 7 / 16)
            .onComplete({flare, &View::removeFromParent});
    }});
}

Point FlaresShineHelper::nextPosition()
{
    if (showIndexes_.empty()) {
        showIndexes_.resize(coordinates_.size());
        std::iota(showIndexes_.begin(), showIndexes_.end(), std::size_t(0));
    }
    if (!randomPlay_) {
        if (currentIndex_ >= showIndexes_.size())
            currentIndex_ = 0;
        return coordinates_[showIndexes_[currentIndex_++]];
    }
    const auto chosen = showIndexes_.begin() + randomIndex(showIndexes_.size());
    const Point position = coordinates_[*chosen];
    showIndexes_.erase(chosen);
    return position;
}

Image* FlaresShineHelper::freeFlare()
{
    const auto free = std::ranges::find(flares_, nullptr, [](const auto& flare) { return flare->parent(); });
    if (free != flares_.end())
        return *free;
    auto flare = make<Image>(texture_);
    flare->centerPivot();
    flare->setTouchable(false);
    return flares_.emplace_back(std::move(flare));
}
