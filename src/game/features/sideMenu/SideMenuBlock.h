// A full-width, pressable row of the side menu.
#pragma once
#include "runtime/controls/Button.h"
#include "runtime/display/Quad.h"

class SideMenuBlock : public Button {
public:
    /// All lengths in this class are design pixels (720p).
    static constexpr double WIDTH = 452;
    static constexpr Color PRESSED = 0x666666;

    /// The background extends far beyond the left edge of the stage, to cover the slide-in's overshoot.
    static Quad* addBackground(View* block, double height, Color color = BLACK, double alpha = 0.6);
    /// Adds a separator line.
    static void addLine(View* block, double y);

protected:
    struct Background {
        Color color = BLACK, pressedColor = PRESSED;
        double alpha = 0.6;
        double height = 0;
    };

    /// `height` and `width` are the size that the row takes in the menu. Background::height can be less than `height`,
    /// which leaves a gap between this row and the next.
    SideMenuBlock(const Background& background, double height, double width = WIDTH);

    void addIcon(const Texture& icon);
    void addLabel(const std::string& text);
    void stateChanged() override;

private:
    Background background_;
    Ref<Quad> backgroundQuad_;
};
