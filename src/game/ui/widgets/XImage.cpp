#include "game/ui/widgets/XImage.h"

#include "game/assets/loading/LoadManager.h"
#include "game/logging/sosTrace.h"
#include "game/ui/widgets/RemoteImageCache.h"
#include "runtime/net/HttpRequest.h"

namespace {

constexpr std::size_t LARGEST_FILE = 4 << 20;
constexpr int LONGEST_SIDE = 2048;

Bitmap decodeRemote(const std::string& file)
{
    Bitmap bitmap = decodeBitmap(file, "a remote picture");
    if (std::max(bitmap.width, bitmap.height) > LONGEST_SIDE)
        throw std::runtime_error("The remote image is too large");
    return bitmap;
}

}

XImage::XImage(Texture defaultTexture, const std::string& imageURL, Callback<> showPreloaderCallback,
    Callback<> hidePreloaderCallback, Color idleColor)
    : Image(defaultTexture)
    , defaultTexture_(std::move(defaultTexture))
    , showPreloader_(std::move(showPreloaderCallback))
    , hidePreloader_(std::move(hidePreloaderCallback))
    , idleColor_(idleColor)
{
    setImageURL(imageURL);
}

bool XImage::hasInCache(const std::string& imageURL)
{
    return RemoteImageCache::instance()->find(imageURL);
}

void XImage::setImageURL(const std::string& imageURL)
{
    imageURL_ = imageURL;
    releasedOffStage_ = false;
    stopLoading();
    if (const Texture* known = RemoteImageCache::instance()->find(imageURL))
        return showImage(*known);
    showDefault();
    if (!imageURL.empty())
        startLoading();
}

void XImage::showDefault()
{
    loaded_ = false;
    setTint(idleColor_);
    setTexture(defaultTexture_);
}

void XImage::showImage(const Texture& image)
{
    loaded_ = true;
    setTint(WHITE);
    setTexture(image);
}

void XImage::startLoading()
{
    request_ = make<HttpRequest>(imageURL_);
    request_->setSizeLimit(LARGEST_FILE);
    request_->get({this, [this, fetch = fetch_](HttpAnswer& answer) {
        if (!answer.complete()) {
            sosTrace("XImage.mLoader_ioErrorHandler > e : " + answer.error, SOSLog::ERROR);
            return hidePreloader_();
        }
        LoadManager::instance()->worker()->run([file = std::move(answer.body)] { return decodeRemote(file); },
            {this, [this, fetch](const Outcome<Bitmap>& outcome) {
            if (fetch == fetch_)
                onBitmap(outcome);
        }});
    }});
    showPreloader_();
}

void XImage::stopLoading()
{
    ++fetch_;
    if (request_)
        request_->cancel();
    request_ = nullptr;
    hidePreloader_();
}

void XImage::onBitmap(const Outcome<Bitmap>& outcome)
{
    hidePreloader_();
    if (!outcome.value)
        return;
    const Texture image(*outcome.value);
    RemoteImageCache::instance()->add(imageURL_, image);
    showImage(image);
    dispatchEvent(COMPLETE);
}

void XImage::dispose()
{
    hidePreloader_();
    Image::dispose();
    if (loaded_)
        showDefault();
}

// Off the stage the texture is released. It comes back from the cache, or is fetched again if it was evicted.
void XImage::stageChanged(bool shown)
{
    Image::stageChanged(shown);
    if (!shown) {
        hidePreloader_();
        releasedOffStage_ = loaded_;
        if (loaded_)
            showDefault();
    } else if (!loaded_ && (releasedOffStage_ || hasInCache(imageURL_))) {
        setImageURL(imageURL_);
    }
}
