// An overlay with rendering statistics, for diagnosing slow frames.
#pragma once
#include "runtime/display/Quad.h"
#include "runtime/text/Label.h"

class Statistics : public View {
public:
    Statistics();

    /// Shows or hides the overlay.
    static void toggle(Stage* stage);

protected:
    void paint(Painter& painter, const Pen& pen) const override;

private:
    void refresh();

    Ref<Quad> board_ = make<Quad>(1, 1, BLACK);
    Ref<Label> label_;
    std::int64_t since_; // uptime at the last refresh
    mutable int frames_ = 0; // frames since `since_`
    mutable std::size_t calls_ = 0; // draw calls in the last frame
};
