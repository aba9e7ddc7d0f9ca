#include "gallery/GalleryPage.h"
#include "gallery/textStyles.h"
#include "runtime/controls/TextureButton.h"
#include "runtime/controls/ToggleGroup.h"
#include "runtime/display/Quad.h"

namespace {

constexpr Rect wide{96, 0, 12, 0}, panel{24, 24, 2, 2}; // nine-slice grids

void addButtons(GallerySheet& sheet)
{
    sheet.caption("Any view can be the skin; children shrink with it", 60, 40);
    auto collect =
        make<Button>(sheet.nineSlice("buttons/green_base", wide, 224, 64), "COLLECT", boardText(33));
    addAt(&sheet, collect, 60, 60);
    auto later = make<Button>(sheet.nineSlice("buttons/green_base", wide, 224, 64), "LATER", boardText(33));
    later->setSkin(ButtonState::disabled, sheet.nineSlice("buttons/gray_base", wide, 224, 64));
    later->setEnabled(false);
    addAt(&sheet, later, 304, 60);
    auto sale = make<Button>(make<Image>(sheet.texture("scratch_card", "offers/badge_red")));
    addTextAt(sale, "-60%", boardText(42), 75, 62);
    addTextAt(sale, "SALE", boardText(24), 75, 98);
    addAt(&sheet, sale, 560, 20);

    sheet.caption("Grows to fit its text", 60, 170);
    double x = 60;
    for (const char* text : {"OK", "TRY AGAIN", "BACK TO THE LOBBY"}) {
        auto button =
            make<Button>(sheet.nineSlice("store/dark_purple_background", panel, 60, 50), text, boardText(24));
        button->setPadding(20, 8);
        button->validate();
        addAt(&sheet, button, x, 190);
        x += button->width() + 16;
    }
}

void addToggles(GallerySheet& sheet)
{
    sheet.caption("ToggleGroup: exactly one is selected", 60, 290);
    auto group = make<ToggleGroup>();
    double y = 310;
    for (const char* text : {"CASH", "POWER-UPS", "CHESTS"}) {
        auto tab = make<ToggleButton>(
            sheet.nineSlice("store/light_purple_background", panel, 299, 74), text, boardText(34));
        tab->setSelectedSkin(sheet.nineSlice("store/dark_purple_background", panel, 299, 74));
        tab->addEventListener(
            View::TRIGGERED, {tab, [group] { }}); // keeps the group alive as long as its tabs
        group->add(tab);
        addAt(&sheet, tab, 60, y);
        y += 82;
    }
    sheet.caption("Toggle buttons", 440, 290);
    double x = 440;
    for (const char* icon : {"bars/cash", "bars/energy", "bars/exp"}) {
        auto off = make<Image>(sheet.texture("common", icon));
        off->setAlpha(0.4);
        auto toggle = make<ToggleButton>(off);
        toggle->setSelectedSkin(make<Image>(sheet.texture("common", icon)));
        toggle->setSelected(x > 500);
        addAt(&sheet, toggle, x, 310);
        x += 90;
    }
}

void addTextureButtons(GallerySheet& sheet)
{
    sheet.caption("TextureButton: up, pressed, disabled, and wider", 60, 590);
    const auto texture = [&sheet](const char* name) { return sheet.texture("common", name); };
    double x = 60;
    for (const auto& [state, width] :
        {std::pair{TextureButton::State::up, 204}, {TextureButton::State::down, 204},
            {TextureButton::State::disabled, 204}, {TextureButton::State::up, 380}}) {
        auto button = make<TextureButton>(texture("buttons/green_base"));
        button->setDisabledTexture(texture("buttons/gray_base"));
        button->setScale9Grid(wide);
        button->setWidth(width);
        button->setEnabled(state != TextureButton::State::disabled);
        addAt(&sheet, button, x, 610);
        button->setState(state);
        x += width + 20;
    }
}

const GalleryPage page{"buttons", [](GallerySheet& sheet) {
    addButtons(sheet);
    addToggles(sheet);
    addTextureButtons(sheet);
}};

}
