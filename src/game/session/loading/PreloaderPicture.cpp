#include "game/session/loading/PreloaderPicture.h"

namespace {

void cover(Quad& quad, const Rect& area)
{
    quad.setSize(area.width, area.height);
    quad.setPosition(area.x, area.y);
}

}

PreloaderPicture::PreloaderPicture(Texture texture) : image_(make<Image>(std::move(texture)))
{
    addChild(margins_[0]);
    addChild(margins_[1]);
    addChild(image_);
}

void PreloaderPicture::fitInto(double width, double height)
{
    const Rect picture = image_->bounds();
    image_->setScale(std::min(width / picture.width, height / picture.height));
    const double x = (width - image_->width()) / 2, y = (height - image_->height()) / 2;
    image_->setPosition(x, y);
    const bool beside = x > 0;
    cover(*margins_[0], beside ? Rect{0, 0, x, height} : Rect{0, 0, width, y});
    cover(*margins_[1], beside ? Rect{width - x, 0, x, height} : Rect{0, height - y, width, y});
}
