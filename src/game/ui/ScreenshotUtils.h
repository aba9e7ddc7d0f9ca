// Pictures of the stage: one that stands still while the next screen loads, and those that players share.
#pragma once
#include "runtime/drawing/Bitmap.h"

class View;

struct ScreenshotUtils {
    /// Covers a screen with a still picture of itself, until dispose(). None is no screen.
    static void screenshot(View* currentScreen);
    static void dispose();

    /// In the pixels of the device. `removeBlocks` takes away first what covers the game while it waits.
    static Bitmap drawStageToBD(bool removeBlocks = true);
};
