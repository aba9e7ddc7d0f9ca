// The button that toggles full-screen mode on a computer.
#pragma once
#include "game/ui/widgets/XButton.h"

class FullscreenButton : public XButton {
public:
    FullscreenButton();

protected:
    void touched(const Touches& touches) override;

private:
    void onReleased(Point at);
    void toggle();
    void showIcon();
};
