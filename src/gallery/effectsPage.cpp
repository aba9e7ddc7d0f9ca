#include "gallery/GalleryPage.h"
#include "gallery/repeated.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/ShowNoMoneyPopup.h"
#include "runtime/display/Quad.h"

namespace {

using Effects = EffectsManager;

constexpr double width = 194, height = 130;

/// Adds a dark field with its origin at the centre.
View* addField(GallerySheet& sheet, const char* name, int column, int row, int columns = 1)
{
    const double x = 24 + column * (width + 14), y = 34 + row * (height + 34),
                 wide = columns * (width + 14) - 14;
    sheet.caption(name, x, y - 14);
    addAt(&sheet, make<Quad>(wide, height, 0x4a2a8c), x, y);
    return addAt(&sheet, make<View>(), x + wide / 2, y + height / 2);
}

Image* addIcon(View* parent, std::string_view name = "powerup/icons/2x", double x = 0)
{
    auto image = make<Image>(commonTexture(name));
    image->centerPivot();
    return addAt(parent, image, x, 0);
}

void jumps(GallerySheet& sheet)
{
    struct Case {
        const char* name;
        Jump jump;
    };
    int column = 0;
    for (const auto& [name, jump] :
        {Case{"pulse with brightness", {.maxScale = 1.3, .timeIn = 0.4, .timeOut = 0.6, .brightness = 1.8}},
            {"gold pulse, same size",
                {.maxScale = 1, .timeIn = 0.5, .timeOut = 0.5, .brightness = 2.2, .goldFilter = true}},
            {"double pulse",
                {.count = 1000,
                    .maxScale = 1.3,
                    .timeIn = 0.12,
                    .timeOut = 0.12,
                    .delay = 1.3,
                    .delayCount = 2}},
            {"pulse with rotation", {.maxScale = 1.2, .timeIn = 0.45, .timeOut = 0.5, .rotation = 0.5}}})
        Effects::jump(addIcon(addField(sheet, name, column++, 0)), jump);
    Image* blinking = addIcon(addField(sheet, "blinks", column++, 0));
    Effects::blinkAlpha(blinking, 0.5, 0.2);
    Image* grey = addIcon(addField(sheet, "turns grey", column, 0));
    repeated(grey, 2, [grey] { Effects::flashToGrayscale(grey, 1.2); });
}

void pops(GallerySheet& sheet)
{
    struct Case {
        const char* name;
        void (*pop)(View* view);
    };
    int column = 0;
    for (const auto& [name, pop] :
        {Case{"appears", [](View* view) { Effects::scaleJumpAppearBase(view, 1, 0.8); }},
            {"appears squashed", [](View* view) { Effects::scaleJumpAppearElastic(view, 1, 0.8); }},
            {"jelly", [](View* view) { Effects::scaleJump(view, 0.8); }},
            {"jelly, short", [](View* view) { Effects::scaleJump(view, 0.8, false); }},
            {"disappears",
                [](View* view) {
        view->setScale(1);
        Effects::scaleJumpDisappear(view, 0.8, 0.1);
    }},
            {"fades in", [](View* view) {
        Effects::tweenAlphaVisibility(view, false);
        Effects::tweenAlphaVisibility(view, true, 0.8);
    }}}) {
        Image* image = addIcon(addField(sheet, name, column++, 1));
        repeated(image, 1.6, [image, pop] { pop(image); }, 0.3);
    }
}

const GalleryPage page{"effects", [](GallerySheet& sheet) {
    jumps(sheet);
    pops(sheet);

    View* flight = addField(sheet, "icons fly to a bar", 0, 2, 3);
    repeated(flight, 2, [flight] {
        Effects::particlesBezierTween(
            flight, 0.35, commonTexture("effects/green_puff"), {-260, 30}, {260, -20}, 30, {60, 40});
    });

    View* stars = addField(sheet, "stars over a title", 3, 2, 2);
    addTextAt(stars, "LEVEL 12", {.font = "Walrus Bold", .size = 52, .color = 0xffd84a}, 0, 0);
    repeated(stars, 2, [stars] { Effects::showStarsShine(stars, {-150, -40, 300, 80}, 10, 0.2, 0.8); });

    View* counter = addField(sheet, "counts", 5, 2);
    Label* number = addTextAt(counter, "0", {.font = "Walrus Bold", .size = 44, .color = WHITE}, 0, 0);
    repeated(number, 2, [number] {
        Effects::animateIntHelper(0, 1250,
            {number, [number](int value) { number->setText(std::to_string(value)); }}, 1.5, 0, Ease::out);
    });

    // The flash covers the whole stage, so it is shown in a scaled-down container.
    View* screen = addField(sheet, "flash over the whole stage", 0, 3, 2);
    const double scale = height / layoutHelper()->stageHeight();
    auto small = addAt(screen, make<View>(), -layoutHelper()->stageWidth() * scale / 2, -height / 2);
    small->setScale(scale);
    small->addChild(make<Quad>(layoutHelper()->stageWidth(), layoutHelper()->stageHeight(), 0x1a3f9f));
    repeated(small, 1, [small] { Effects::showFullscreenSplash(small, 0.8); }, 0.25);

    View* notices = addField(sheet, "floating notice", 2, 3, 4);
    repeated(notices, 3.2,
        [notices] { make<ShowNoMoneyPopup>(ShowNoMoneyPopup::YELLOW, notices, Point{})->execute(); });
}};

}
