// Displays a texture, or an image fetched from a URL.
#pragma once
#include "runtime/controls/Control.h"
#include "runtime/display/Image.h"

/// Dispatches one event for each URL, unless the source has changed in the meantime: COMPLETE when the image has
/// loaded, SECURITY_ERROR if the URL is not allowed, or IO_ERROR after any other failure. Both errors carry the error
/// text. Setting the same URL again does nothing; clear the source first to reload.
class ImageLoader : public Control {
public:
    static constexpr EventType<std::string> IO_ERROR{"ioError"};
    static constexpr EventType<std::string> SECURITY_ERROR{"securityError"};

    struct Answer {
        Texture texture; // empty after an error
        std::string error;
        bool refused = false; // the URL is not allowed
    };

    /// The fetch function shared by all loaders. It calls back exactly once, immediately or later.
    using Fetch = std::function<void(const std::string& address, Callback<const Answer&> done)>;
    static Fetch fetch;

    void setSource(const std::string& address);
    void setSource(Texture texture);
    void clearSource();
    /// Empty unless the source is a URL.
    const std::string& address() const { return address_; }

    /// Returns true once the source's image is available.
    bool loaded() const { return loaded_; }

    /// Sets the placeholder shown while loading and after an error.
    void setLoadingTexture(Texture texture);

    /// Returns the displayed image, or null.
    Image* image() const { return image_; }

protected:
    void draw() override;

private:
    void onAnswer(int request, const Answer& answer);
    void restart(std::string address);

    std::string address_;
    Texture texture_, loadingTexture_;
    Ref<Image> image_;
    int request_ = 0; // the latest request; replies to older ones are ignored
    bool loaded_ = false;
};
