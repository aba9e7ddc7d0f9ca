// A player's avatar in a golden frame, with a cat as the placeholder.
#pragma once
#include "runtime/display/View.h"

class AnimationContainer;
class XImage;

class AvatarContainer : public View {
public:
    /// The size is in design pixels (720p).
    explicit AvatarContainer(double width = 243, double height = 233);
    ~AvatarContainer() override;

    /// Loads the image at `url`. If `url` is empty, loads the social network avatar of `facebookId`. Does nothing if
    /// the same image is already shown or loading.
    void loadBySource(const std::string& url, const std::string& facebookId = "");
    /// Used by loadBySource(). Other code should call that function instead.
    void loadURL(const std::string& url);
    /// Reverts to the placeholder.
    void clean();

    /// Returns true if an image has ever been loaded.
    bool isLoaded() const { return isLoaded_; }

private:
    void addPlaceholder();
    void showImage();
    void showLoading();
    void hideLoading();
    void dropImage();

    double widthScaled_, heightScaled_;
    std::string source_;
    bool isLoaded_ = false;
    Ref<View> imageContainer_; // clipped to rounded corners
    Ref<XImage> avatarImage_;
    Ref<AnimationContainer> loadingAnimation_;
};
