// Stage screenshots: a freeze frame while the next screen loads, and images for sharing.
#pragma once
#include "runtime/drawing/Bitmap.h"

class View;

struct ScreenshotUtils {
    /// Covers the screen with a screenshot of itself until dispose(). Does nothing for null.
    static void screenshot(View* currentScreen);
    static void dispose();

    /// Captures the stage as bitmap data ("BD") in device pixels. `removeBlocks` first closes the loading spinner and
    /// the sharing overlay, which stay closed.
    static Bitmap drawStageToBD(bool removeBlocks = true);
};
