// Lets the game fill the screen of a computer, and brings its window back.
#pragma once
#include "game/ui/widgets/XButton.h"

class FullscreenButton : public XButton {
public:
    FullscreenButton();

protected:
    void stageChanged(bool shown) override;
    void touched(const Touches& touches) override;

private:
    void onReleased(Point at);
    void toggle();
    void showIcon();
};
