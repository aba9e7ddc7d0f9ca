#include "runtime/controls/ImageLoader.h"

ImageLoader::Fetch ImageLoader::fetch = [](const std::string&, const Callback<const Answer&>& done) {
    done({.texture = {}, .error = "ImageLoader::fetch is not set"});
};

void ImageLoader::restart(std::string address)
{
    ++request_;
    address_ = std::move(address);
    texture_ = {};
    loaded_ = false;
    invalidate(DATA);
}

void ImageLoader::clearSource()
{
    restart("");
}

void ImageLoader::setSource(Texture texture)
{
    restart("");
    texture_ = std::move(texture);
    loaded_ = texture_.image;
}

void ImageLoader::setSource(const std::string& address)
{
    if (address == address_)
        return;
    restart(address);
    if (!address_.empty())
        fetch(address_,
            {this, [this, request = request_](const Answer& answer) { onAnswer(request, answer); }});
}

void ImageLoader::onAnswer(int request, const Answer& answer)
{
    if (request != request_)
        return;
    texture_ = answer.texture;
    loaded_ = texture_.image;
    invalidate(DATA);
    if (loaded_)
        dispatchEvent(COMPLETE);
    else
        dispatchEvent(answer.refused ? SECURITY_ERROR : IO_ERROR, answer.error);
}

void ImageLoader::setLoadingTexture(Texture texture)
{
    loadingTexture_ = std::move(texture);
    invalidate(DATA);
}

void ImageLoader::draw()
{
    const Texture& shown = loaded_ ? texture_ : loadingTexture_;
    if (!shown.image) {
        if (image_)
            image_->removeFromParent();
        image_ = nullptr;
        return;
    }
    if (!image_) {
        image_ = make<Image>(shown);
        addChild(image_);
    }
    image_->setTexture(shown);
    image_->readjustSize();
    setSizeInternal(image_->bounds().width, image_->bounds().height);
    image_->setWidth(ownWidth());
    image_->setHeight(ownHeight());
}
