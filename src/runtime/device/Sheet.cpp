#include "runtime/device/Sheet.h"

#include "runtime/core/log.h"
#include "runtime/display/Scale9Image.h"
#include "runtime/display/Stage.h"
#include "runtime/text/Label.h"

namespace {

// Sizes are in design pixels (720p).
constexpr double screenUnits = 720;
constexpr double paperWidth = 620, paperHeight = 310, margin = 40;
constexpr double buttonWidth = 255, buttonHeight = 72;

constexpr Color paperColor = 0xf7f7f9, ink = 0x22242a, grey = 0x5d6270, blue = 0x2f6fed, pale = 0xdfe3ec;

// A white rounded rectangle, for tinting.
Texture roundPlate()
{
    constexpr int radius = 16, side = 2 * radius + 2;
    Bitmap bitmap(side, side);
    const auto beyond = [](int at) { return std::max({radius - at - 0.5, at + 0.5 - (side - radius), 0.0}); };
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const double cover = std::clamp(radius + 0.5 - std::hypot(beyond(x), beyond(y)), 0.0, 1.0);
            std::fill_n(bitmap.at(x, y), 4, std::uint8_t(std::lround(255 * cover)));
        }
    return Texture(std::move(bitmap));
}

Ref<View> board(const Texture& plate, double width, double height, Color color)
{
    auto image = make<Scale9Image>(plate, Rect{16, 16, 2, 2});
    image->setWidth(width);
    image->setHeight(height);
    image->setTint(color);
    return image;
}

Ref<View> writing(const std::string& text, double size, Color color, double width, double height)
{
    TextFormat format;
    format.size = size;
    format.color = color;
    auto label = make<Label>(text, format, width, height);
    label->setWordWrap(true);
    label->setShrinkToFit(true);
    label->setTouchable(false);
    return label;
}

void place(View* parent, const Ref<View>& child, double x, double y)
{
    child->setPosition(x, y);
    parent->addChild(child);
}

}

Sheet::Sheet(const Words& words, Callback<bool> answered) : answered_(std::move(answered))
{
    logLine("The device asks: " + words.title + " " + words.text, "INFO");
    Stage* stage = layer ? layer->stage() : nullptr;
    if (!stage)
        return;
    shade_->setAlpha(0.6);
    addChild(shade_);
    write(words);
    addChild(paper_);
    layer->addChild(Ref<View>(this));
    stage->addEventListener(Stage::RESIZE, {this, &Sheet::fit});
    fit();
}

void Sheet::notify(const std::string& title, const std::string& text)
{
    (void)make<Sheet>(Words{title, text, "OK", false}, nullptr); // owned by the layer
}

void Sheet::write(const Words& words)
{
    const Texture plate = roundPlate();
    paper_->addChild(board(plate, paperWidth, paperHeight, paperColor));
    place(paper_, writing(words.title, 34, ink, paperWidth - 2 * margin, 50), margin, 28);
    place(paper_, writing(words.text, 24, grey, paperWidth - 2 * margin, 100), margin, 84);
    const auto addButton = [&](const std::string& text, Color back, Color front, bool yes, double x) {
        const auto button = board(plate, buttonWidth, buttonHeight, back);
        button->setHandCursor(true);
        button->addEventListener(TOUCH, {this, [this, yes, button = button.get()](const Touch& touch) {
            if (touch.phase == TouchPhase::ended && !touch.cancelled
                && button->bounds().contains(touch.in(button)))
                answer(yes);
        }});
        const double y = paperHeight - margin - buttonHeight;
        place(paper_, button, x, y);
        place(paper_, writing(text, 26, front, buttonWidth, buttonHeight), x, y);
    };
    if (words.cancellable)
        addButton("CANCEL", pale, ink, false, margin);
    const double right = paperWidth - margin - buttonWidth, middle = (paperWidth - buttonWidth) / 2;
    addButton(words.yes, blue, WHITE, true, words.cancellable ? right : middle);
}

void Sheet::fit()
{
    const double width = stage()->screenWidth(), height = stage()->screenHeight();
    const double unit = height / screenUnits;
    shade_->setWidth(width);
    shade_->setHeight(height);
    paper_->setScale(unit);
    paper_->setPosition((width - paperWidth * unit) / 2, (height - paperHeight * unit) / 2);
}

void Sheet::answer(bool yes)
{
    const auto answered = std::exchange(answered_, nullptr);
    destroy();
    answered(yes);
}
