#include "game/session/loading/PreloaderImage.h"

namespace {

void cover(Quad& quad, const Rect& area)
{
    quad.setSize(area.width, area.height);
    quad.setPosition(area.x, area.y);
}

}

PreloaderImage::PreloaderImage(Texture texture) : image_(make<Image>(std::move(texture)))
{
    addChild(margins_[0]);
    addChild(margins_[1]);
    addChild(image_);
}

void PreloaderImage::fitInto(double width, double height)
{
    const Rect image = image_->bounds();
    image_->setScale(std::min(width / image.width, height / image.height));
    const double x = (width - image_->width()) / 2, y = (height - image_->height()) / 2;
    image_->setPosition(x, y);
    const bool beside = x > 0;
    cover(*margins_[0], beside ? Rect{0, 0, x, height} : Rect{0, 0, width, y});
    cover(*margins_[1], beside ? Rect{width - x, 0, x, height} : Rect{0, height - y, width, y});
}
