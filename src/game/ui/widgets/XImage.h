// An image loaded from a URL, such as an avatar, with a placeholder until it arrives.
#pragma once
#include "runtime/display/Image.h"

class HttpRequest;
template <class T>
struct Outcome;

/// Dispatches COMPLETE when a downloaded image is shown. A cached image shows immediately, without the event. Accepts
/// only PNG and JPEG files over http or https.
class XImage : public Image {
public:
    /// The callbacks run when loading starts and when it ends. `idleColor` tints the default texture.
    explicit XImage(Texture defaultTexture, const std::string& imageURL = "",
        Callback<> showPreloaderCallback = {}, Callback<> hidePreloaderCallback = {},
        Color idleColor = WHITE);

    /// A new default texture takes effect with the next URL.
    const Texture& defaultTexture() const { return defaultTexture_; }
    void setDefaultTexture(Texture texture) { defaultTexture_ = std::move(texture); }
    /// Setting the URL always restarts loading. An empty URL shows the default texture.
    const std::string& imageURL() const { return imageURL_; }
    void setImageURL(const std::string& imageURL);
    /// Whether the URL's image is shown.
    bool loaded() const { return loaded_; }
    static bool hasInCache(const std::string& imageURL);

    void dispose() override;

protected:
    void stageChanged(bool shown) override;

private:
    void showDefault();
    void showImage(const Texture& image);
    void startLoading();
    void stopLoading();
    void onBitmap(const Outcome<Bitmap>& outcome);

    Texture defaultTexture_;
    std::string imageURL_;
    Callback<> showPreloader_, hidePreloader_;
    Color idleColor_;
    Ref<HttpRequest> request_;
    int fetch_ = 0; // id of the latest request; older results are ignored
    bool loaded_ = false;
    bool releasedOffStage_ = false; // the image must be shown again when the view returns to the stage
};
