// An overlay that marks where the screens of reference devices would end at the current stage height.
#pragma once
#include "runtime/core/Timers.h"

class View;
class XTextField;

class ScreenRatioHelper : public Object {
public:
    ScreenRatioHelper();
    ~ScreenRatioHelper() override;

    static void toggleSwitch();
    static void show();
    static void close();
    /// Appends a reference device, by its landscape size in pixels.
    static void add(int width, int height, const std::string& name = "");

    void onShared();

private:
    struct ScreenRatioView {
        double ratio;
        Ref<View> verticalLine, square, textField;
    };

    void keepOnTop();
    void resize();

    std::vector<ScreenRatioView> ratioList_;
    Ref<View> container_;
    Ref<XTextField> infoTextField_;
    TimerId intervalId_ = 0;
};
