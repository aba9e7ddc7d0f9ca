// A part of the side menu that can be pressed, as wide as the menu.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/display/Quad.h"

class SideMenuBlock : public Button {
public:
    /// Lengths are pixels of the large pictures, here and below.
    static constexpr double WIDTH = 452;
    static constexpr Color PRESSED = 0x666666;

    /// Reaches far beyond the left edge of the stage, for menus that slide too far.
    static Quad* addBackground(View* block, double height, Color color = BLACK, double alpha = 0.6);
    /// Between this block and the next.
    static void addLine(View* block, double y);

protected:
    struct Background {
        Color color = BLACK, pressedColor = PRESSED;
        double alpha = 0.6;
        double height = 0;
    };

    SideMenuBlock(const Background& background, double height, double width = WIDTH);

    void addIcon(const Texture& icon);
    void addLabel(const std::string& text);
    void stateChanged() override;

private:
    Background background_;
    Ref<Quad> backgroundQuad_;
};
