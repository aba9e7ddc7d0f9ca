#include "game/ui/UIUtils.h"

#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/core/random.h"
#include "runtime/display/Image.h"
#include "runtime/display/Quad.h"

namespace {

struct DebugQuads : Object {
    std::map<std::string, Ref<Quad>> byId;
};

}

Ref<Shape> UIUtils::createRoundedRectMaskCanvas(
    double width, double height, double cornerRadius, double shiftX, double shiftY)
{
    const double scale = pxScale();
    auto mask = make<Shape>();
    mask->addRoundedRectangle(
        {shiftX * scale, shiftY * scale, width * scale, height * scale}, cornerRadius * scale);
    return mask;
}

void UIUtils::fitInBounds(
    View* view, const Rect& targetBounds, const std::optional<Rect>& maxBounds, HAlign hAlign, VAlign vAlign)
{
    const double width = view->width(), height = view->height();
    double scale = std::max(targetBounds.width / width, targetBounds.height / height);
    if (maxBounds)
        scale = std::min({scale, maxBounds->width / width, maxBounds->height / height});
    view->setScale(std::isfinite(scale) ? scale : 1);
    view->setPosition(targetBounds.x + (targetBounds.width - view->width()) * int(hAlign) / 2,
        targetBounds.y + (targetBounds.height - view->height()) * int(vAlign) / 2);
}

void UIUtils::addTile3Images(
    View* container, const Texture& sideTexture, const Texture& centerTexture, int width, double x, double y)
{
    container->addChild(make<Image>(sideTexture))->setPosition(x, y);
    Image* middle = container->addChild(make<Image>(centerTexture));
    middle->setTileGrid(Rect{0, 0, centerTexture.width(), 0});
    middle->setWidth(width - 2 * sideTexture.width());
    middle->setPosition(x + sideTexture.width(), y);
    Image* end = container->addChild(make<Image>(sideTexture));
    end->setScaleX(-1);
    end->setPosition(x + width, y);
}

void UIUtils::makePopTween(View* target, double delay)
{
    target->setScale(0);
    auto& grow = animationClock.tween(target, 0.3, Ease::out).to(SCALE, 1.2).after(delay);
    grow.then(0.2, Ease::inCubicOutBack).to(SCALE, 1);
}

void UIUtils::addBoundQuad(View* container, const Rect& bounds, Color color)
{
    Quad* quad = container->addChild(make<Quad>(bounds.width, bounds.height, color));
    quad->setPosition(bounds.x, bounds.y);
    quad->setAlpha(0.3);
}

Quad* UIUtils::drawQuad(const std::string& id, double x, double y, double width, double height, double alpha,
    std::optional<Color> color)
{
    Ref<Quad>& quad = shared<DebugQuads>()->byId[id];
    if (!quad) {
        quad = make<Quad>(width, height, color ? *color : Color(randomIndex(WHITE + 1)));
        quad->setTouchable(false);
    }
    quad->setAlpha(alpha);
    quad->setSize(width, height);
    quad->setPosition(x, y);
    return quad;
}

Quad* UIUtils::getDrawQuad(const std::string& id)
{
    const auto& quads = shared<DebugQuads>()->byId;
    const auto found = quads.find(id);
    return found == quads.end() ? nullptr : found->second.get();
}

void UIUtils::removeDrawQuad(const std::string& id)
{
    if (const auto found = shared<DebugQuads>()->byId.extract(id))
        found.mapped()->destroy();
}
