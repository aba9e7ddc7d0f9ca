#include "game/features/scratchCard/ScratchHelper.h"

#include "runtime/core/numbers.h"

namespace {

constexpr double SCRATCH_WIDTH = 80; // design pixels

Texture disc(int diameter)
{
    Bitmap bitmap(diameter, diameter);
    const double radius = diameter / 2.0;
    for (int y = 0; y < diameter; ++y)
        for (int x = 0; x < diameter; ++x) {
            const double coverage = radius - std::hypot(x + 0.5 - radius, y + 0.5 - radius);
            std::fill_n(bitmap.at(x, y), 4, std::uint8_t(255 * std::clamp(coverage, 0.0, 1.0)));
        }
    return Texture(std::move(bitmap));
}

Ref<Image> eraser(Texture texture)
{
    auto image = make<Image>(std::move(texture));
    image->centerPivot();
    image->setBlend(Blend::erase);
    image->setPixelSnapping(false);
    return image;
}

}

// The band is the disc's middle column, so that both have the same antialiased edge.
ScratchHelper::ScratchHelper(double scale) : spot_(eraser(disc(toInt32(SCRATCH_WIDTH * scale))))
{
    const Texture& round = spot_->texture();
    band_ = eraser(round.cut({std::floor(round.width() / 2), 0, 1, round.height()}));
}

void ScratchHelper::resetDrawPoint(Canvas& surface, double x, double y)
{
    last_ = {x, y};
    spot_->setPosition(x, y);
    surface.draw(*spot_);
}

void ScratchHelper::drawAtMouse(Canvas& surface, double x, double y)
{
    const Point from = last_;
    if (from == Point{x, y})
        return;
    resetDrawPoint(surface, x, y);
    band_->setScaleX(std::hypot(x - from.x, y - from.y));
    band_->setRotation(std::atan2(y - from.y, x - from.x));
    band_->setPosition((x + from.x) / 2, (y + from.y) / 2);
    surface.draw(*band_);
}
