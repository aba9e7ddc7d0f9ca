#include "gallery/GalleryPage.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Canvas.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Shape.h"

#include <numbers>

namespace {

constexpr double side = 200;

/// Adds a masked crop of the background.
void image(GallerySheet& sheet, double x, double y, const char* caption, Ref<View> mask)
{
    sheet.caption(caption, x, y - 20);
    auto view = make<View>();
    View* fair =
        view->addChild(make<Image>(sheet.loadTexture("backgrounds/fair.png").cut({340, 260, 600, 400})));
    fair->setWidth(side * 1.5);
    fair->setHeight(side);
    view->setMask(std::move(mask));
    addAt(&sheet, view, x, y);
}

Ref<Shape> shape(auto draw)
{
    auto made = make<Shape>();
    draw(*made);
    return made;
}

/// A foil that can be scratched off with the mouse.
class Foil : public View {
public:
    explicit Foil(Texture foil) : canvas_(make<Canvas>(side * 1.5, side, 2))
    {
        auto cover = make<Image>(std::move(foil));
        cover->setWidth(side * 1.5);
        cover->setHeight(side);
        canvas_->draw(*cover);
        addChild(make<Image>(canvas_->texture()));
        stamp_->addCircle({0, 0}, 18);
        stamp_->setBlend(Blend::erase);
        for (int i = 0; i <= 100; ++i)
            scratch({40 + i * 2.2, 100 + 60 * std::sin(i * 0.12)});
    }

protected:
    void touched(const Touches& touches) override
    {
        if (const Touch* touch = touches.on(this, TouchPhase::moved))
            scratch(touch->in(this));
    }

private:
    void scratch(Point at)
    {
        stamp_->setPosition(at.x, at.y);
        canvas_->draw(*stamp_);
    }

    Ref<Canvas> canvas_;
    Ref<Shape> stamp_ = make<Shape>();
};

const GalleryPage page{"masks", [](GallerySheet& sheet) {
    image(sheet, 40, 60, "rectangle", make<Quad>(150, 150));
    image(sheet, 360, 60, "shape",
        shape([](Shape& mask) { mask.addRoundedRectangle({10, 10, 280, 180}, 50); }));
    auto star = make<Image>(sheet.texture("common", "icons/star"));
    star->setWidth(side);
    star->setHeight(side);
    star->setX(50);
    star->setAlphaThreshold(0.5);
    image(sheet, 680, 60, "image with an alpha threshold", star);
    auto turning = make<Quad>(140, 140);
    turning->setPosition(150, 100);
    turning->centerPivot();
    image(sheet, 960, 60, "rotating rectangle", turning);
    animationClock.tween(turning, 4).to(ROTATION, 2 * std::numbers::pi).repeat(0);

    sheet.caption("shapes", 40, 310);
    auto shapes = addAt(&sheet, make<Shape>(), 40, 330);
    shapes->setColor(0x8c5bd6);
    shapes->addCircle({60, 100}, 55);
    shapes->setColor(0x2fa36b);
    shapes->addRoundedRectangle({130, 40, 110, 120}, 20);
    shapes->setColor(0xf08a24);
    shapes->addPolygon(
        {{310, 100}, {310, 40}, {352, 58}, {370, 100}, {352, 142}, {310, 160}, {268, 142}, {250, 100}});
    auto tilted = addAt(&sheet, make<Quad>(90, 90, 0xd6455d), 450, 430);
    tilted->centerPivot();
    tilted->setRotation(0.3);

    sheet.caption("canvas; drag to scratch it off", 560, 310);
    addAt(&sheet, make<Image>(sheet.texture("common", "logo_static")), 600, 360)->setWidth(220);
    addAt(&sheet, make<Foil>(sheet.texture("common", "store/dark_purple_background")), 560, 330);
}};

}
