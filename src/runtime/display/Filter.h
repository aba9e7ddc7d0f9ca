// A colour matrix and blur applied to a view and its descendants.
#pragma once
#include "runtime/core/Object.h"
#include "runtime/core/Tween.h"
#include "runtime/drawing/Color.h"

/// A view has at most one filter. It can be changed or tweened while in use:
///     animationClock.tween(filter, 1).to(BLUR_X, 4).to(BLUR_Y, 4);
class Filter : public Object {
public:
    Filter() = default;
    explicit Filter(const ColorMatrix& colors) : colors_(colors) { }
    explicit Filter(double blur) : blurX_(blur), blurY_(blur) { }
    const ColorMatrix& colors() const { return colors_; }
    void setColors(const ColorMatrix& colors) { colors_ = colors; }
    /// Applies another matrix after the current one.
    void addColors(const ColorMatrix& colors) { colors_ = combined(colors, colors_); }

    /// The blur radius, in stage units.
    double blurX() const { return blurX_; }
    void setBlurX(double blur) { blurX_ = blur; }
    double blurY() const { return blurY_; }
    void setBlurY(double blur) { blurY_ = blur; }

    /// An optional filter has no effect while optionalOn is false.
    bool isOptional() const { return optional_; }
    void setOptional(bool optional) { optional_ = optional; }
    /// Set to false on slow devices, which switches off all optional filters.
    static inline bool optionalOn = true;

    /// Whether the filter has an effect.
    bool enabled() const { return optionalOn || !optional_; }

private:
    ColorMatrix colors_ = UNCHANGED;
    double blurX_ = 0, blurY_ = 0;
    bool optional_ = false;
};

inline constexpr auto BLUR_X = property<&Filter::blurX, &Filter::setBlurX>;
inline constexpr auto BLUR_Y = property<&Filter::blurY, &Filter::setBlurY>;
