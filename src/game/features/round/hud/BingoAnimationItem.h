// One letter of the BINGO animation, in which the letters grow and then sway from side to side. A second image behind
// the letter moves with it.
#pragma once
#include "runtime/display/Image.h"

class BingoAnimationItem : public Image {
public:
    /// The letter's position and animation parameters.
    struct Parameters {
        const char* letter; // as used in the texture names
        Point position; // relative to the first letter, in design pixels (720p)
        double phaseShift; // of the sway, in radians
        double maxShiftX; // the sway amplitude, in stage units
        /// The delay before this letter starts to grow, as a multiple of the time that a letter takes to grow.
        double appearTweenRatioShift;
        double initAngle; // in radians; the letter starts at this angle and turns upright while growing
    };

    /// `parameters` must outlive the item.
    explicit BingoAnimationItem(const Parameters& parameters);

    const Parameters& parameters() const { return parameters_; }
    Image* backImage() const { return backImage_; }

    /// The letter's place in the word when it doesn't sway, in stage units. At first it is relative to the first
    /// letter, like Parameters::position. BingoAnimation then makes it relative to the centre of the word.
    Point restPosition;

    /// Removes the letter and the image behind it.
    void remove();

    void setX(double x) override;
    void setY(double y) override;
    void setScaleX(double scale) override;
    void setScaleY(double scale) override;
    void setRotation(double radians) override;

private:
    const Parameters& parameters_;
    Ref<Image> backImage_;
};
