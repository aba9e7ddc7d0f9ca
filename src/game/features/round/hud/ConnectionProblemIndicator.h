// An icon that blinks while the server is slow to respond.
#pragma once
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"

class ConnectionProblemIndicator : public View {
public:
    ConnectionProblemIndicator();

    /// Safe to call every frame.
    void show();
    void hide();
    bool showing() const { return showing_; }

private:
    void blink();

    Ref<Image> image_;
    ClockId nextBlink_ = 0;
    bool showing_ = false;
};
