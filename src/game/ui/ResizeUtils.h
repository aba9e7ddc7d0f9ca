// Fits views and sizes to the screen, and shakes the background.
#pragma once
#include "runtime/display/Image.h"

struct ResizeUtils {
    // The types of shakeBackground(). The image briefly grows along the named axes; SHRINK makes it smaller instead,
    // and DOWN also moves it down.
    static constexpr std::string_view SHAKE_Y_ELASTIC = "SHAKE_Y_ELASTIC";
    static constexpr std::string_view SHAKE_Y_LINEAR = "SHAKE_Y_LINEAR";
    static constexpr std::string_view SHAKE_X_Y_SHRINK = "SHAKE_X_Y_SHRINK";
    static constexpr std::string_view SHAKE_X_Y_DOWN = "SHAKE_X_Y_DOWN";

    /// On the web, scales a view so that the design size fits into the window. On mobile devices, sets its scale to 1.
    static void resize(View* view);
    /// Scales an image to cover the whole stage.
    static void resizeBackground(Image* image);
    /// Returns the scale at which the image covers the whole stage.
    static double getBackgroundScale(const Image* image);
    /// Despite its name, resizes only the GameScreenCovers in the container, such as the loading spinner.
    /// DialogsManager resizes the dialogs.
    static void resizeChildDialogs(const View* container);
    /// Call this when an entrance begins that lasts `seconds` at most. Its tweens end at positions for the current size
    /// of the stage, so `layOut` is called afterwards if that size has changed.
    static void layOutAfterEntrance(double seconds, Callback<> layOut);

    // These convert a rectangle from design pixels to stage units, which are also the pixels of the textures.
    static Rect scaleRect(const Rect& sourceRect);
    static Rect getScaledRect(double x, double y, double width, double height);

    /// Shakes an image that covers the stage and has a centred pivot. Afterwards the image covers the stage exactly.
    /// Without a known shake type, the image is only scaled to cover the stage.
    static void shakeBackground(Image* image, std::string_view shakeType = {});
};
