// Shows a picture that may have to be fetched first, by its address.
#pragma once
#include "runtime/controls/Control.h"
#include "runtime/display/Image.h"

/// COMPLETE, IO_ERROR or SECURITY_ERROR comes for each address, unless the source has changed meanwhile. An address
/// that is set again does nothing; clear the source first to load it anew.
class ImageLoader : public Control {
public:
    static constexpr EventType<std::string> IO_ERROR{"ioError"};
    static constexpr EventType<std::string> SECURITY_ERROR{"securityError"};

    struct Answer {
        Texture texture; // without a picture after an error:
        std::string error;
        bool refused = false; // the address may not be asked for
    };

    /// Fetches a picture for all image loaders. It answers once, at once or later.
    using Fetch = std::function<void(const std::string& address, Callback<const Answer&> done)>;
    static Fetch fetch;

    void setSource(const std::string& address);
    void setSource(Texture texture);
    void clearSource();
    /// Empty unless the source is an address.
    const std::string& address() const { return address_; }

    /// Whether the picture of the source is there.
    bool loaded() const { return loaded_; }

    /// Shown instead while the picture is on its way, and for good after an error.
    void setLoadingTexture(Texture texture);

    /// What is shown, none without a picture.
    Image* image() const { return image_; }

protected:
    void draw() override;

private:
    void onAnswer(int request, const Answer& answer);
    void restart(std::string address);

    std::string address_;
    Texture texture_, loadingTexture_;
    Ref<Image> image_;
    int request_ = 0; // the latest; answers to others come too late
    bool loaded_ = false;
};
