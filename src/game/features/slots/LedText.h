// A line of LED text with a glow behind it, used by the slot machine's indicator and bet display.
#pragma once
#include "runtime/display/Image.h"
#include "runtime/text/Label.h"

/// The owner adds the label and the glow to its own layers. All animations are tweens of the label.
class LedText : public Object {
public:
    /// `size` is the font size in stage units.
    struct Line {
        std::string text;
        Color color;
        double size;

        bool operator==(const Line&) const = default;
    };

    /// `onLayout` is called whenever the label's text or scale has changed. It must call fitGlow(), and can then adjust
    /// the glow.
    LedText(const Line& line, Callback<> onLayout);

    Label* label() const { return label_; }
    Image* glow() const { return glow_; }
    Line line() const;

    /// Sets the point on which each new text is centred.
    void setCenter(Point center);
    void setLine(const Line& line);
    /// Changes the text only.
    void setText(std::string text);
    /// Shrinks the old text away, then sets the new line and grows it. If the new text is empty, only the old text
    /// shrinks away, and the label keeps its colour and size. The animation starts after `delay` seconds and takes up
    /// to `time` seconds. If both are 0, calls setLine() instead, and does not call `onComplete`.
    void changeLine(const Line& line, double time, double delay, Callback<> onComplete);
    /// Starts a tween of the label. The glow follows the label.
    Tween<Label>& tween(double seconds, Ease ease = Ease::linear);
    /// Fits the glow to the current size of the label.
    void fitGlow();

    static Ref<Image> createGlow(Color color);
    /// Centres the glow on `content` and makes it slightly larger than the content. `width` and `height` are the
    /// content's size before it is multiplied by `scale`.
    static void fitGlow(Image* glow, const View* content, double width, double height, Point scale = {1, 1});
    static void startFlicker(Image* glow);

private:
    Ref<Label> label_;
    Ref<Image> glow_;
    Callback<> onLayout_;
    Point center_;
};

/// A list of lines that a display shows one after the other, once or in a loop.
class LedSequence {
public:
    void start(std::vector<LedText::Line> lines, bool loop);
    /// Returns nothing after the last line.
    std::optional<LedText::Line> next();

private:
    std::vector<LedText::Line> lines_;
    std::size_t position_ = 0;
    bool loop_ = false;
};
