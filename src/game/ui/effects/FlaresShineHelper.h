// Flares that light up at one place after the other, so that a picture sparkles.
#pragma once
#include "runtime/core/Timers.h"
#include "runtime/display/Image.h"

/// Its owner keeps it, and stops it when the picture goes.
class FlaresShineHelper : public Object {
public:
    /// The places are seen from `defaultX`, `defaultY` in the container.
    FlaresShineHelper(
        View* container, Texture texture, double defaultX, double defaultY, double scaleMax = 1);

    /// In pixels of the large pictures; the shift is added after the multiplication. To be called before play().
    void setCoordinatesList(
        const std::vector<Point>& coordinates, double shiftX, double shiftY, double multiplier = 1);

    /// One flare every `timeToNext` milliseconds, each for `shineTime` seconds. By chance, but every place once before
    /// any comes again, or in the order of the list.
    void play(int timeToNext, double shineTime, bool random = true);
    /// Flares that shine already finish, seen or unseen.
    void stop(bool instantStop = false);

private:
    void showFlare();
    Point nextPlace();
    Image* freeFlare();

    Weak<View> container_;
    Texture texture_;
    Point defaultPosition_;
    double scaleMax_;
    std::vector<Point> coordinates_;
    std::vector<std::size_t> showIndexes_; // still to be shown, or all of them in the order of the list
    std::size_t currentIndex_ = 0;
    std::vector<Ref<Image>> flares_; // all that were made; those without a parent are free
    double shineTime_ = 0;
    bool randomPlay_ = true;
    TimerId timer_ = 0;
};
