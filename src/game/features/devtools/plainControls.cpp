#include "game/features/devtools/plainControls.h"

#include "game/core/LayoutHelper.h"
#include "runtime/display/Quad.h"

#include <numbers>

namespace {

constexpr int PALETTE_SIZE = 110;

Ref<Quad> box(double width, double height, Color color)
{
    return make<Quad>(width * pxScale(), height * pxScale(), color);
}

}

Color paletteColor(int index)
{
    index %= PALETTE_SIZE;
    constexpr double goldenAngle = 2.39996, third = 2 * std::numbers::pi / 3;
    const auto channel = [index](int which) {
        return Color(80 + 8 * (index % 3) + 70 * std::cos(index * goldenAngle - which * third));
    };
    return channel(0) << 16 | channel(1) << 8 | channel(2);
}

TextFormat plainFormat(double size, Color color)
{
    return {.font = "SharkLatin", .size = size * pxScale(), .color = color};
}

Ref<Label> plainLabel(std::string text, double size)
{
    auto label = make<Label>(std::move(text), plainFormat(size));
    label->setTouchable(false);
    return label;
}

Ref<Button> plainButton(std::string text, double width, double height, Color color)
{
    return make<Button>(box(width, height, color), std::move(text), plainFormat());
}

Ref<PickerList> plainPicker(ListCollection::Items items, double width, double height, Color color)
{
    auto picker = make<PickerList>(plainButton("", width, height, color),
        [=] { return make<TextRow>(box(width, height, multiplied(color, 0xb0b0b0)), plainFormat()); });
    picker->setItems(std::move(items));
    return picker;
}

Ref<LayoutGroup> plainGroup(Layout::Direction direction, double gap)
{
    auto layout = make<Layout>(direction);
    layout->setGap(gap * pxScale());
    return make<LayoutGroup>(std::move(layout));
}
