// A short text that floats up and fades: that the player lacks cash, or another notice.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/display/View.h"

/// It takes no touches. A newer text takes the place of the one before. The command does not end.
class ShowNoMoneyPopup : public CommandBase {
public:
    static constexpr Color GREEN = 0x9aff5d, YELLOW = 0xffe4a7, PURPLE = 0xf3a7ff, RED = 0xff0000;

    /// Centred on a point of the container. The width is one of the large pictures.
    ShowNoMoneyPopup(Color color, View* container, Point point, std::string customText = "NOT ENOUGH CASH",
        int customWidth = 490);

protected:
    void startExecution() override;

private:
    Ref<View> createContent() const;

    Color color_;
    Weak<View> container_;
    Point point_;
    std::string text_;
    int width_;
};
