// A system dialog shown above the game, such as a payment or login confirmation.
#pragma once
#include "runtime/display/Quad.h"

class Sheet : public View {
public:
    struct Content {
        std::string title;
        std::string text;
        std::string confirmLabel; // the text of the confirm button
        bool cancellable = true;
    };

    /// The view that sheets are added to. Its coordinates are screen pixels. Without it, as in tests, sheets are
    /// invisible and wait for answer().
    static inline Weak<View> layer;

    /// Shows the sheet. The caller must hold a reference to it until it is answered. `onAnswer` receives true for the
    /// confirm button and false for the cancel button.
    Sheet(const Content& content, Callback<bool> onAnswer);

    /// Shows a notice with an OK button. The caller needs no reference to it.
    static void notify(const std::string& title, const std::string& text);

    /// Acts as a tap on the confirm button (true) or the cancel button (false). Only the first answer counts.
    void answer(bool yes);

private:
    void createContent(const Content& content);
    void layOut();

    Ref<Quad> backdrop_ = make<Quad>(1, 1, BLACK);
    Ref<View> panel_ = make<View>();
    Callback<bool> onAnswer_;
};
