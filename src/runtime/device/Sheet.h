// A question of the device to the player, above the game: whether to pay, to log in, to send.
#pragma once
#include "runtime/display/Quad.h"

/// Whoever asks holds the sheet until it is answered.
class Sheet : public View {
public:
    struct Words {
        std::string title;
        std::string text;
        std::string yes;
        bool cancellable = true;
    };

    /// Where sheets are shown, in pixels of the screen. Without one they wait for answer() unseen, as in tests.
    static inline Weak<View> layer;

    Sheet(const Words& words, Callback<bool> answered);

    /// Shows a notice that only needs to be acknowledged.
    static void notify(const std::string& title, const std::string& text);

    /// What the buttons do. Only the first answer counts.
    void answer(bool yes);

private:
    void write(const Words& words);
    void fit();

    Ref<Quad> shade_ = make<Quad>(1, 1, BLACK);
    Ref<View> paper_ = make<View>();
    Callback<bool> answered_;
};
