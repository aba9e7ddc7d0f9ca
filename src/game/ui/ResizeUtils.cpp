#include "game/ui/ResizeUtils.h"

#include "game/core/LayoutHelper.h"
#include "game/ui/widgets/GameScreenCover.h"
#include "runtime/core/Clock.h"

namespace {

struct Shake {
    std::string_view type;
    double growthX, growthY;
    double drop; // how far the image moves down
    double seconds;
    Ease curve;
    double secondsBack;
    Ease curveBack;
};

constexpr std::array shakes{
    Shake{ResizeUtils::SHAKE_Y_LINEAR, 1, 1.05, 0, 0.05, Ease::linear, 0.2, Ease::linear},
    Shake{ResizeUtils::SHAKE_Y_ELASTIC, 1, 1.04, 0, 0.06, Ease::out, 0.3, Ease::outElastic},
    Shake{ResizeUtils::SHAKE_X_Y_SHRINK, 0.983, 0.983, 0, 0.04, Ease::linear, 0.06, Ease::linear},
    Shake{ResizeUtils::SHAKE_X_Y_DOWN, 1.03, 1.1, 25, 0.07, Ease::in, 0.08, Ease::linear},
};

}

void ResizeUtils::resize(View* view)
{
    view->setScale(layoutHelper()->scaleFromEtalonMin());
}

void ResizeUtils::resizeBackground(Image* image)
{
    image->setScale(getBackgroundScale(image));
}

double ResizeUtils::getBackgroundScale(const Image* image)
{
    const Rect& size = image->texture().region;
    return std::max(layoutHelper()->stageWidth() / size.width, layoutHelper()->stageHeight() / size.height);
}

void ResizeUtils::resizeChildDialogs(const View* container)
{
    for (const Ref<View>& child : std::vector(container->children()))
        if (auto* cover = dynamic_cast<GameScreenCover*>(child.get()))
            cover->resize();
}

void ResizeUtils::layOutAfterEntrance(double seconds, Callback<> layOut)
{
    const auto stageSize = [] { return Point{layoutHelper()->stageWidth(), layoutHelper()->stageHeight()}; };
    animationClock.delayedCall(seconds, always([stageSize, before = stageSize(), layOut] {
        if (stageSize() != before)
            layOut();
    }));
}

Rect ResizeUtils::scaleRect(const Rect& sourceRect)
{
    return getScaledRect(sourceRect.x, sourceRect.y, sourceRect.width, sourceRect.height);
}

Rect ResizeUtils::getScaledRect(double x, double y, double width, double height)
{
    const double scale = pxScale();
    return {x * scale, y * scale, width * scale, height * scale};
}

void ResizeUtils::shakeBackground(Image* image, std::string_view shakeType)
{
    animationClock.removeTweens(image);
    const double scale = getBackgroundScale(image);
    const auto shake = std::ranges::find(shakes, shakeType, &Shake::type);
    if (shake == shakes.end()) {
        image->setScale(scale);
        return;
    }
    const double middle = image->texture().region.height / 2;
    animationClock.tween(image, shake->seconds, shake->curve)
        .to(SCALE_X, scale * shake->growthX)
        .to(SCALE_Y, scale * shake->growthY)
        .to(PIVOT_Y, middle - shake->drop * pxScale())
        .then(shake->secondsBack, shake->curveBack)
        .to(SCALE, scale)
        .to(PIVOT_Y, middle);
}
