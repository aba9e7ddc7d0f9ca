// Makes an image sparkle by flashing flares at a list of points.
#pragma once
#include "runtime/core/Timers.h"
#include "runtime/display/Image.h"

/// The owner keeps a reference, and calls stop() when the image is removed.
class FlaresShineHelper : public Object {
public:
    /// The flares show `texture` and grow to `scaleMax`. `defaultX` and `defaultY` are a position in the container's
    /// coordinates. The points of setCoordinatesList() are relative to it.
    FlaresShineHelper(
        View* container, Texture texture, double defaultX, double defaultY, double scaleMax = 1);

    /// Sets the points at which flares appear. Each is multiplied by `multiplier` and then shifted by `shiftX` and
    /// `shiftY`. The result is in design pixels. Call before play().
    void setCoordinatesList(
        const std::vector<Point>& coordinates, double shiftX, double shiftY, double multiplier = 1);

    /// Shows a new flare every `timeToNext` milliseconds. Each lasts `shineTime` seconds. With `random`, the points are
    /// used in random order, and none is repeated before all have been used. Otherwise they are used in list order.
    void play(int timeToNext, double shineTime, bool random = true);
    /// Starts no more flares. Visible ones finish their animation, or disappear at once if `instantStop` is set.
    void stop(bool instantStop = false);

private:
    void showFlare();
    Point nextPosition();
    Image* freeFlare();

    Weak<View> container_;
    Texture texture_;
    Point defaultPosition_;
    double scaleMax_;
    std::vector<Point> coordinates_;
    std::vector<std::size_t> showIndexes_; // the remaining points if shuffled, otherwise all in order
    std::size_t currentIndex_ = 0;
    std::vector<Ref<Image>> flares_; // a pool; flares without a parent are free
    double shineTime_ = 0;
    bool randomPlay_ = true;
    TimerId timer_ = 0;
};
