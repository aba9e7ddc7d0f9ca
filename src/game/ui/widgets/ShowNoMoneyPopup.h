// A short text that floats up and fades: "NOT ENOUGH CASH" or another notice.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/display/View.h"

/// The popup ignores touches and replaces the previous one. Popups with `showStore` are counted. The eighth opens the
/// cash store instead of showing its text; the command calls finish() only in that case. The count restarts five
/// seconds after the first popup.
class ShowNoMoneyPopup : public CommandBase {
public:
    static constexpr Color GREEN = 0x9aff5d, YELLOW = 0xffe4a7, PURPLE = 0xf3a7ff, RED = 0xff0000;

    /// Centred on `point` in `container`; the defaults are the current screen and its centre. `showStore` makes the
    /// popup count towards opening the store. `customWidth` is the maximum width of the text, in design pixels.
    explicit ShowNoMoneyPopup(Color color = YELLOW, View* container = nullptr,
        std::optional<Point> point = {}, std::string customText = "NOT ENOUGH CASH", bool showStore = true,
        int customWidth = 490);
    /// Deleted, so that a call that forgets `showStore` and passes the width in its place does not compile.
    ShowNoMoneyPopup(Color, View*, std::optional<Point>, std::string, int) = delete;

    /// Call this when a screen closes whose popups are on the stage. They would stay for up to three seconds.
    static void fadeOutLatest();
    /// Restarts the count of popups that opens the store.
    static void clearRepeatCount();

protected:
    void startExecution() override;

private:
    void show(View* container);
    Ref<View> createContent(Point point) const;

    Color color_;
    Weak<View> container_;
    std::optional<Point> point_;
    std::string text_;
    bool showStore_;
    int width_;
};
