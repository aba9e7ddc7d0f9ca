// A called ball, coloured by its column's letter.
#pragma once
#include "runtime/core/Tween.h"
#include "runtime/display/Image.h"

class XTextField;

/// The number labels are on a separate layer above all balls.
class Ball : public Object {
public:
    /// `number` is from 1 to 75.
    explicit Ball(std::uint32_t number);
    ~Ball() override;

    std::uint32_t number() const { return number_; }

    /// Adds the ball to the layer `balls` and its number to the layer `labels`.
    void show(View* balls, View* labels);
    /// Removes the ball and its number from their layers.
    void removeChildren();
    /// Hides the number and soon fades it in again. Used when the newest ball shrinks and joins the older ones.
    void labelAlphaTween();

    // The top left corner of the ball at scale 1. The ball scales around its centre.
    double x() const { return x_; }
    void setX(double x);
    double y() const { return y_; }
    void setY(double y);
    void setPosition(double x, double y);

    double scaleX() const { return ballImage_->scaleX(); }
    void setScaleX(double scale);
    double scaleY() const { return ballImage_->scaleY(); }
    void setScaleY(double scale);
    double scale() const { return scaleX(); }
    void setScale(double scale);

    double alpha() const { return ballImage_->alpha(); }
    void setAlpha(double alpha);

    Image* ballImage() const { return ballImage_; }

private:
    void place();

    std::uint32_t number_;
    Ref<Image> ballImage_;
    Ref<XTextField> label_;
    double x_ = 0, y_ = 0;
};

inline constexpr auto BALL_X = property<&Ball::x, &Ball::setX>;
inline constexpr auto BALL_Y = property<&Ball::y, &Ball::setY>;
inline constexpr auto BALL_SCALE_X = property<&Ball::scaleX, &Ball::setScaleX>;
inline constexpr auto BALL_SCALE_Y = property<&Ball::scaleY, &Ball::setScaleY>;
inline constexpr auto BALL_SCALE = property<&Ball::scale, &Ball::setScale>;
inline constexpr auto BALL_ALPHA = property<&Ball::alpha, &Ball::setAlpha>;
