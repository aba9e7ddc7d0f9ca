// A system dialog shown above the game, such as a payment or login confirmation.
#pragma once
#include "runtime/display/Quad.h"

/// The caller must hold a reference to the sheet until it is answered.
class Sheet : public View {
public:
    struct Words {
        std::string title;
        std::string text;
        std::string yes; // the label of the confirm button
        bool cancellable = true;
    };

    /// The layer that shows sheets, in screen pixels. Without one, as in tests, they are invisible and wait for
    /// answer().
    static inline Weak<View> layer;

    Sheet(const Words& words, Callback<bool> answered);

    /// Shows a notice that only needs to be acknowledged.
    static void notify(const std::string& title, const std::string& text);

    /// Acts as a tap on the confirm button (true) or the cancel button (false). Only the first answer counts.
    void answer(bool yes);

private:
    void write(const Words& words);
    void fit();

    Ref<Quad> shade_ = make<Quad>(1, 1, BLACK);
    Ref<View> paper_ = make<View>();
    Callback<bool> answered_;
};
