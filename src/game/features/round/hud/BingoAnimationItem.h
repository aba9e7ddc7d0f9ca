// A letter of the word BINGO. What lies behind it moves along.
#pragma once
#include "runtime/display/Image.h"

class BingoAnimationItem : public Image {
public:
    /// How it takes part in the word.
    struct Role {
        const char* letter; // as its pictures are named
        Point position; // from the first letter, in pixels of the large pictures
        double phaseShift; // radians
        double maxShiftX; // how far it sways, in pixels of the stage
        double appearTweenRatioShift; // how much later than the first it grows
        double initAngle; // from which it turns upright while it grows
    };

    explicit BingoAnimationItem(const Role& role);

    const Role& role() const { return role_; }
    Image* backImage() const { return backImage_; }

    /// Where it rests, from the middle of the word.
    Point restPosition;

    void remove();

    void setX(double x) override;
    void setY(double y) override;
    void setScaleX(double scale) override;
    void setScaleY(double scale) override;
    void setRotation(double radians) override;

private:
    const Role& role_;
    Ref<Image> backImage_;
};
