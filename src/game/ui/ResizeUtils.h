// Fits views and sizes to the screen, and shakes the background.
#pragma once
#include "runtime/display/Image.h"

struct ResizeUtils {
    static constexpr std::string_view SHAKE_Y_ELASTIC = "SHAKE_Y_ELASTIC";
    static constexpr std::string_view SHAKE_Y_LINEAR = "SHAKE_Y_LINEAR";
    static constexpr std::string_view SHAKE_X_Y_SHRINK = "SHAKE_X_Y_SHRINK";
    static constexpr std::string_view SHAKE_X_Y_DOWN = "SHAKE_X_Y_DOWN";

    /// Scales what is drawn for the design size to the window of a web page.
    static void resize(View* view);
    /// Scales a picture so that it covers the whole stage.
    static void resizeBackground(Image* image);
    static double getBackgroundScale(const Image* image);
    /// Lays out what covers the game, such as the spinner, among a view's own children.
    static void resizeChildDialogs(const View* container);

    /// Grids and sizes are written for the large pictures; these fit the ones that are shown.
    static Rect scaleRect(const Rect& sourceRect);
    static Rect getScaledRect(double x, double y, double width, double height);

    /// For an image that covers the stage and turns about its middle. It ends at that size whatever moved it before;
    /// without a known type it has it at once.
    static void shakeBackground(Image* image, std::string_view shakeType = {});
};
