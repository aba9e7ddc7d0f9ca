// What the picture costs, in a corner above everything: for whoever wants to know why the game is slow.
#pragma once
#include "runtime/display/Quad.h"
#include "runtime/text/Label.h"

class Statistics : public View {
public:
    Statistics();

    /// Shows them, or takes them away again.
    static void toggle(Stage* stage);

protected:
    void paint(Painter& painter, const Pen& pen) const override;

private:
    void refresh();

    Ref<Quad> board_ = make<Quad>(1, 1, BLACK);
    Ref<Label> label_;
    std::int64_t since_;
    mutable int pictures_ = 0; // since then
    mutable std::size_t calls_ = 0; // of the last picture, to the graphics card
};
