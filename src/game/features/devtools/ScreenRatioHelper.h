// A developer overlay to compare screen shapes: for each reference device, a vertical line marks where its screen
// would end if it were as high as the current stage.
#pragma once
#include "runtime/core/Timers.h"

class View;
class XTextField;

/// A singleton, used through the static functions.
class ScreenRatioHelper : public Object {
public:
    ScreenRatioHelper();
    ~ScreenRatioHelper() override;

    /// Shows or hides the overlay.
    static void toggleSwitch();
    static void show();
    static void close();
    /// Appends a reference device, by its landscape size in pixels.
    static void add(int width, int height, const std::string& name = "");

    /// Called by shared<T>() when it has created the singleton. Adds the reference devices.
    void onShared();

private:
    struct ScreenRatioView {
        double ratio;
        Ref<View> verticalLine;
        Ref<View> square, textField; // a small mark at the line, and the device's name
    };

    void keepOnTop();
    void resize();

    std::vector<ScreenRatioView> ratioList_;
    Ref<View> container_;
    Ref<XTextField> infoTextField_;
    TimerId intervalId_ = 0;
};
