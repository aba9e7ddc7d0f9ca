// A player's avatar, in front of a dark square with a cat's silhouette. Can show a spinner while the avatar loads.
#pragma once
#include "game/ui/widgets/XImage.h"

class AnimationContainer;
class Quad;

/// setWidth() and setHeight() resize only the avatar, not the dark square behind it. width() and height() return the
/// values set there, or 0 if none were set.
class PreloaderXImageWrapper : public View {
public:
    /// Until the avatar has loaded, the default texture is shown in its place, tinted with `idleColor`. Pass a
    /// transparent texture to show the cat's silhouette instead. `showPreloaderAnimation` adds the spinner.
    explicit PreloaderXImageWrapper(Texture defaultTexture, const std::string& imageURL = "",
        bool showPreloaderAnimation = false, Color idleColor = WHITE);

    const Texture& defaultTexture() const { return xImage_->defaultTexture(); }
    void setDefaultTexture(Texture texture) { xImage_->setDefaultTexture(std::move(texture)); }
    bool loaded() const { return xImage_->loaded(); }
    const std::string& imageURL() const { return xImage_->imageURL(); }
    void setImageURL(const std::string& imageURL) { xImage_->setImageURL(imageURL); }

    /// Adds or removes the dark square and the cat's silhouette.
    void showBackground(bool value);

    double width() const override { return width_; }
    void setWidth(double width) override;
    double height() const override { return height_; }
    void setHeight(double height) override;

private:
    void showPreloader();
    void hidePreloader();
    void placePreloader();

    bool showPreloaderAnimation_;
    Ref<Quad> quad_; // the dark square
    Ref<Image> avatarCat_; // the silhouette on it
    Ref<AnimationContainer> loadingAnimation_;
    Ref<XImage> xImage_;
    double width_ = 0, height_ = 0;
};
