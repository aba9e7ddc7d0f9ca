#include "runtime/device/Sheet.h"

#include "runtime/core/log.h"
#include "runtime/display/Scale9Image.h"
#include "runtime/display/Stage.h"
#include "runtime/text/Label.h"

namespace {

// Sizes are in design pixels (720p).
constexpr double designHeight = 720;
constexpr double panelWidth = 620, panelHeight = 310, margin = 40;
constexpr double buttonWidth = 255, buttonHeight = 72;

constexpr Color panelColor = 0xf7f7f9, textColor = 0x22242a, grey = 0x5d6270, blue = 0x2f6fed,
                paleGrey = 0xdfe3ec;

// A white rounded rectangle, for tinting.
Texture roundedRectangle()
{
    constexpr int radius = 16, side = 2 * radius + 2;
    Bitmap bitmap(side, side);
    const auto distanceToArcCenter = [](int at) {
        return std::max({radius - at - 0.5, at + 0.5 - (side - radius), 0.0});
    };
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const double coverage = std::clamp(
                radius + 0.5 - std::hypot(distanceToArcCenter(x), distanceToArcCenter(y)), 0.0, 1.0);
            std::fill_n(bitmap.at(x, y), 4, std::uint8_t(std::lround(255 * coverage)));
        }
    return Texture(std::move(bitmap));
}

Ref<View> createPlate(const Texture& plate, double width, double height, Color color)
{
    auto image = make<Scale9Image>(plate, Rect{16, 16, 2, 2});
    image->setWidth(width);
    image->setHeight(height);
    image->setTint(color);
    return image;
}

Ref<View> createLabel(const std::string& text, double size, Color color, double width, double height)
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

void addAt(View* parent, const Ref<View>& child, double x, double y)
{
    child->setPosition(x, y);
    parent->addChild(child);
}

}

Sheet::Sheet(const Content& content, Callback<bool> onAnswer) : onAnswer_(std::move(onAnswer))
{
    logLine("The device asks: " + content.title + " " + content.text, "INFO");
    Stage* stage = layer ? layer->stage() : nullptr;
    if (!stage)
        return;
    backdrop_->setAlpha(0.6);
    addChild(backdrop_);
    createContent(content);
    addChild(panel_);
    layer->addChild(Ref<View>(this));
    stage->addEventListener(Stage::RESIZE, {this, &Sheet::layOut});
    layOut();
}

void Sheet::notify(const std::string& title, const std::string& text)
{
    (void)make<Sheet>(Content{title, text, "OK", false}, nullptr); // owned by the layer
}

void Sheet::createContent(const Content& content)
{
    const Texture plate = roundedRectangle();
    panel_->addChild(createPlate(plate, panelWidth, panelHeight, panelColor));
    addAt(panel_, createLabel(content.title, 34, textColor, panelWidth - 2 * margin, 50), margin, 28);
    addAt(panel_, createLabel(content.text, 24, grey, panelWidth - 2 * margin, 100), margin, 84);
    const auto addButton = [&](const std::string& text, Color back, Color front, bool yes, double x) {
        const auto button = createPlate(plate, buttonWidth, buttonHeight, back);
        button->setHandCursor(true);
        button->addEventListener(TOUCH, {this, [this, yes, button = button.get()](const Touch& touch) {
            if (touch.phase == TouchPhase::ended && !touch.cancelled
                && button->bounds().contains(touch.in(button)))
                answer(yes);
        }});
        const double y = panelHeight - margin - buttonHeight;
        addAt(panel_, button, x, y);
        addAt(panel_, createLabel(text, 26, front, buttonWidth, buttonHeight), x, y);
    };
    if (content.cancellable)
        addButton("CANCEL", paleGrey, textColor, false, margin);
    const double right = panelWidth - margin - buttonWidth, middle = (panelWidth - buttonWidth) / 2;
    addButton(content.confirmLabel, blue, WHITE, true, content.cancellable ? right : middle);
}

void Sheet::layOut()
{
    const double width = stage()->screenWidth(), height = stage()->screenHeight();
    const double unit = std::min(height / designHeight, width / (panelWidth + margin));
    backdrop_->setWidth(width);
    backdrop_->setHeight(height);
    panel_->setScale(unit);
    panel_->setPosition((width - panelWidth * unit) / 2, (height - panelHeight * unit) / 2);
}

void Sheet::answer(bool yes)
{
    const auto onAnswer = std::exchange(onAnswer_, nullptr);
    destroy();
    onAnswer(yes);
}
