#include "gallery/GalleryPage.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

namespace {

const GalleryPage page{"filters", [](GallerySheet& sheet) {
    const auto icon = [&](double x, double y, const char* caption) {
        sheet.caption(caption, x, y - 16);
        auto group = make<View>();
        group->addChild(make<Image>(sheet.texture("common", "buy_cards/card")))->setScale(0.6);
        group->addChild(make<Image>(sheet.texture("common", "icons/star")))->setPosition(30, 50);
        return addAt(&sheet, group, x, y);
    };
    const std::array colorFilters{
        std::pair{"unfiltered", UNCHANGED},
        std::pair{"brighter", brightness(1.8f)},
        std::pair{"lighter", lighter(0.4f)},
        std::pair{"saturation -1", saturation(-1)},
        std::pair{"saturation -0.5", saturation(-0.5f)},
        std::pair{"contrast -0.5", contrast(-0.5f)},
        std::pair{"white flash", lighter(1)},
    };
    double x = 40;
    for (const auto& [caption, colors] : colorFilters) {
        icon(x, 60, caption)->setColors(colors);
        x += 175;
    }

    x = 40;
    for (const auto& [caption, blurX, blurY] : {std::tuple{"blur 1", 1.0, 1.0}, {"blur 4", 4.0, 4.0},
             {"blur 12", 12.0, 12.0}, {"horizontal blur", 8.0, 0.0}, {"vertical blur", 0.0, 8.0}}) {
        auto filter = make<Filter>();
        filter->setBlurX(blurX);
        filter->setBlurY(blurY);
        icon(x, 300, caption)->setFilter(filter);
        x += 175;
    }
    auto animated = make<Filter>();
    icon(x, 300, "animated blur")->setFilter(animated);
    animationClock.tween(animated, 1, Ease::inOut).to(BLUR_X, 6).to(BLUR_Y, 6).swing(0);

    x = 40;
    for (const auto& [caption, blend] :
        {std::pair{"normal", Blend::normal}, {"additive", Blend::add}, {"erase", Blend::erase}}) {
        sheet.caption(caption, x, 530);
        addAt(&sheet, make<Quad>(150, 120, 0x4a2a8c), x, 546);
        auto shine = addAt(&sheet, make<Image>(sheet.texture("common", "effects/shine")), x, 546);
        shine->setWidth(150);
        shine->setHeight(120);
        shine->setBlend(blend);
        x += 175;
    }
    for (Color tint : {0xff8080u, 0x80ff80u, 0x8080ffu}) {
        sheet.caption("tinted", x, 530);
        addAt(&sheet, make<Image>(sheet.texture("common", "icons/white_star")), x, 546)->setTint(tint);
        x += 175;
    }
}};

}
