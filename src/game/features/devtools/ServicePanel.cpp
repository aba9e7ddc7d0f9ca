#include "game/features/devtools/ServicePanel.h"

#include "game/core/LayoutHelper.h"
#include "game/features/devtools/plainControls.h"
#include "game/ui/designPixels.h"
#include "game/ui/dialogs/BaseDialog.h"
#include "game/ui/widgets/StarTitle.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Quad.h"

namespace {

// Design pixels
constexpr double PADDING = 10, SPACING = 10, MARGIN = 15, TITLE_GAP = 36, WINDOW_BORDER = 8;
constexpr double ROW_HEIGHT = 42, THUMB_SIZE = 36, TRACK_HEIGHT = 12, DIVIDER_HEIGHT = 2;

constexpr Color ENABLED_ROW = 0x34C300, DISABLED_ROW = 0xC32700, DEBUG_ROW = 0xFFFF00, EMPTY_TRACK = 0x808080;

TextFormat textFormat(HAlign align)
{
    return {.font = std::string(Fonts::SYSTEM),
        .size = px(19),
        .hAlign = align,
        .effects = {TextEffect::lip(BLACK, 1.5)}};
}

Ref<Button> createButton(const std::string& label, Color color)
{
    auto button =
        make<Button>(make<Quad>(px(ROW_HEIGHT), px(ROW_HEIGHT), color), label, textFormat(HAlign::center));
    button->setHandCursor(true);
    return button;
}

struct DropdownItem : TextItem {
    explicit DropdownItem(const ServicePanel::PickerItem& item) : TextItem(item.text), item(item) { }

    ServicePanel::PickerItem item;
};

class DropdownListItemRenderer : public TextRow {
public:
    DropdownListItemRenderer(double width, Color color)
        : TextRow(make<Quad>(width, px(ROW_HEIGHT), color), textFormat(HAlign::left)), color_(color)
    {
    }

protected:
    void draw() override
    {
        TextRow::draw();
        const auto* row = dataAs<DropdownItem>();
        const std::array colors{color_, ENABLED_ROW, DISABLED_ROW, DEBUG_ROW}; // in the order of RowState
        static_cast<Quad*>(skin())->setColor(row ? colors[std::size_t(row->item.state)] : color_);
    }

private:
    Color color_;
};

std::string sliderCaption(const std::string& caption, double value)
{
    std::array<char, 32> number;
    std::snprintf(number.data(), number.size(), " %.2f", value);
    return caption + number.data();
}

}

ServicePanel::ServicePanel() : ServicePanel(make<View>()) { }

ServicePanel::ServicePanel(Ref<View> container)
    : ScrollContainer(container), backdrop_(make<Quad>(1, 1, BLACK)), container_(container)
{
    addChildAt(backdrop_, 0);
    backdrop_->setAlpha(0.6);
    setHorizontalScrolling(false);
    setSnapToPages(true);
    setClipContent(true);
}

Color ServicePanel::nextColor()
{
    return paletteColor(buttonColorIndex_++);
}

Button* ServicePanel::addButton(const std::string& label, Callback<> callback, std::optional<Color> color)
{
    Button* button = container_->addChild(createButton(label, color ? *color : nextColor()));
    button->setPadding(px(PADDING), px(PADDING));
    button->addEventListener(TRIGGERED, {this, [callback] { callback(); }});
    return button;
}

void ServicePanel::addLabel(const std::string& text)
{
    Label* label = container_->addChild(make<Label>(text, textFormat(HAlign::center)));
    label->setSize(label->width() + px(2 * PADDING), label->height() + px(2 * PADDING));
    label->setAutoSize(AutoSize::none);
}

void ServicePanel::addDivider()
{
    dividers_.emplace_back(container_->addChild(make<Quad>(1, px(DIVIDER_HEIGHT))));
}

void ServicePanel::addSlider(const std::string& caption, double width, const ValueRange& range, double value,
    Callback<double> callback, Callback<> thumbCallback)
{
    const Color color = nextColor();
    View* group = container_->addChild(make<View>());
    const TextFormat format = textFormat(HAlign::right);
    const double captionWidth = make<Label>(sliderCaption(caption, range.maximum), format)->width();
    Slider* slider = group->addChild(make<Slider>(range, make<Quad>(px(width), px(TRACK_HEIGHT), EMPTY_TRACK),
        make<Quad>(1, px(TRACK_HEIGHT), color),
        make<Button>(make<Quad>(px(THUMB_SIZE), px(THUMB_SIZE), color))));
    slider->setX(captionWidth + px(SPACING));
    slider->setValue(value);
    Label* label = group->addChild(
        make<Label>(sliderCaption(caption, slider->value()), format, captionWidth, px(THUMB_SIZE)));

    slider->addEventListener(CHANGE, {slider, [=] {
        label->setText(sliderCaption(caption, slider->value()));
        callback(slider->value());
    }});
    slider->thumb()->addEventListener(TRIGGERED, {this, [thumbCallback] { thumbCallback(); }});
}

void ServicePanel::addDropdownList(double width, const std::vector<PickerItem>& items, int selectedIndex)
{
    const Color color = nextColor();
    const Ref<Button> face = createButton("", color);
    face->setWidth(px(width));
    face->label()->setShrinkToFit(true);
    PickerList* picker = container_->addChild(
        make<PickerList>(face, [=] { return make<DropdownListItemRenderer>(px(width), color); }));
    ListCollection::Items rows;
    for (const PickerItem& item : items)
        rows.push_back(make<DropdownItem>(item));
    picker->setItems(std::move(rows));
    picker->setSelectedIndex(selectedIndex);
    picker->addEventListener(
        CHANGE, {picker, [picker] { static_cast<DropdownItem*>(picker->selectedItem())->item.onSelect(); }});
}

void ServicePanel::fit(const BaseDialog& dialog, double bottom)
{
    setY(dialog.starTitle()->y() + px(TITLE_GAP));
    setSize(dialog.backgroundWidth(), bottom - y());
    backdrop_->setX(px(WINDOW_BORDER));
    backdrop_->setSize(ownWidth() - px(2 * WINDOW_BORDER), ownHeight());
    layOutRows(ownWidth());
    invalidate(SIZE);
}

void ServicePanel::layOutRows(double width)
{
    const double gap = px(SPACING), maxRowWidth = width - px(2 * MARGIN);
    for (View* divider : dividers_)
        divider->setWidth(maxRowWidth);

    std::vector<View*> row;
    double rowWidth = -gap, rowHeight = 0, top = gap;
    const auto closeRow = [&] {
        double left = (width - rowWidth) / 2;
        for (View* each : std::exchange(row, {})) {
            each->setPosition(left, top + (rowHeight - each->height()) / 2);
            left += each->width() + gap;
        }
        top += std::exchange(rowHeight, 0) + gap;
        rowWidth = -gap;
    };
    for (View* child : container_->children()) {
        if (auto* control = dynamic_cast<Control*>(child))
            control->validate();
        if (!row.empty() && rowWidth + gap + child->width() > maxRowWidth)
            closeRow();
        row.push_back(child);
        rowWidth += gap + child->width();
        rowHeight = std::max(rowHeight, child->height());
    }
    closeRow();
    contentHeight_ = top;
}
