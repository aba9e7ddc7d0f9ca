// The picture of a player in a golden frame. Who has none is a cat in the dark.
#pragma once
#include "runtime/display/View.h"

class AnimationContainer;
class XImage;

class AvatarContainer : public View {
public:
    /// In pixels of the large pictures.
    explicit AvatarContainer(double width = 243, double height = 233);
    ~AvatarContainer() override;

    /// The address, or else the picture that the social network has of the player. The same once more changes nothing.
    void loadBySource(const std::string& url, const std::string& facebookId = "");
    void loadURL(const std::string& url);
    /// Back to the cat.
    void clean();

    /// Whether a picture has ever come.
    bool isLoaded() const { return isLoaded_; }

private:
    void addPlaceholder();
    void showPicture();
    void showLoading();
    void hideLoading();
    void dropPicture();

    double widthScaled_, heightScaled_;
    std::string source_;
    bool isLoaded_ = false;
    Ref<View> imageContainer_; // with round corners
    Ref<XImage> avatarImage_;
    Ref<AnimationContainer> loadingAnimation_;
};
