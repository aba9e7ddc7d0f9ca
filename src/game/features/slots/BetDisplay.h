// The LED panel between the slot machine's BET and SPIN buttons. It shows the bet or "FREE!".
#pragma once
#include "game/features/slots/LedText.h"

/// Sizes are stage units and times are seconds.
class BetDisplay : public View {
public:
    BetDisplay(double width, double height);

    const std::string& text() const { return led_->label()->text(); }

    /// Shows the text at once and restarts the flicker of the glows.
    void drawText(const std::string& text, Color color, double size);
    /// Replaces the text, with an animation. If the new text is already shown, does nothing and does not call
    /// `onComplete`.
    void tweenText(const std::string& text, Color color, double size, double time = 0.5, double delay = 0,
        Callback<> onComplete = {});
    /// Shows a number that counts from `from` to `to`.
    void tweenIntText(int from, int to, double time = 0.5);
    /// Shows the lines one after another. Each line replaces the previous one as in tweenText(), with this `time` and
    /// `delay`. Unlike elsewhere in this class, the font sizes in `lines` are design pixels.
    void textSequence(std::vector<LedText::Line> lines, double time, double delay, bool loop);
    /// Sets the text to a number, without animation. Keeps the colour and the font size.
    void labelSetter(int value);

    /// Shows or hides the cash icon beside the text.
    void showIcon(bool shown);
    /// Fits the text's glow to the current size of the text.
    void refreshTextGlow();
    /// Fits the cash icon's glow to the size of the icon.
    void refreshBetImageGlow();

private:
    void addContent();
    void showNextInSequence(double time, double delay);

    const double width_, height_;
    Ref<LedText> led_;
    Ref<Image> icon_, iconGlow_;
    LedSequence sequence_;
    ClockId count_ = 0;
};
