// A picture from somewhere on the web, such as a player's own. Until it has come, another one stands in for it.
#pragma once
#include "runtime/display/Image.h"

class HttpRequest;
template <class T>
struct Outcome;

/// COMPLETE comes when a picture has been fetched and is shown. One that is known already shows at once, without a
/// word. Only PNG and JPEG files from http and https addresses are taken.
class XImage : public Image {
public:
    /// The first callback is told that a fetch begins; the second, that nobody need wait any more. The colour tints the
    /// default texture.
    explicit XImage(Texture defaultTexture, const std::string& imageURL = "",
        Callback<> showPreloaderCallback = {}, Callback<> hidePreloaderCallback = {},
        Color idleColor = WHITE);

    /// Takes effect with the next address.
    const Texture& defaultTexture() const { return defaultTexture_; }
    void setDefaultTexture(Texture texture) { defaultTexture_ = std::move(texture); }
    /// Setting it always begins anew. An empty one is none.
    const std::string& imageURL() const { return imageURL_; }
    void setImageURL(const std::string& imageURL);
    /// Whether the picture of the address is shown.
    bool loaded() const { return loaded_; }
    static bool hasInCache(const std::string& imageURL);

    void dispose() override;

protected:
    void stageChanged(bool shown) override;

private:
    void showDefault();
    void showPicture(const Texture& picture);
    void startLoading();
    void stopLoading();
    void onBitmap(const Outcome<Bitmap>& outcome);

    Texture defaultTexture_;
    std::string imageURL_;
    Callback<> showPreloader_, hidePreloader_;
    Color idleColor_;
    Ref<HttpRequest> request_;
    int fetch_ = 0; // the latest; what others bring comes too late
    bool loaded_ = false;
    bool releasedOffStage_ = false;
};
