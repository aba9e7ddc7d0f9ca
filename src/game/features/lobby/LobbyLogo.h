// The name of the game over the lobby, in flames.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "game/assets/ImageAsset.h"
#include "runtime/display/Image.h"

/// As large as its letters; the flames reach beyond them.
class LobbyLogo : public View {
public:
    /// For an event there can be a picture beside the name, or none. The shift is in pixels of the large pictures.
    LobbyLogo(const ImageAsset* extraPicture, Point shift);

    double width() const override { return letters_->width() * std::abs(scaleX()); }
    double height() const override { return letters_->height() * std::abs(scaleY()); }
    /// How far it reaches down with that picture
    double depth() const;

protected:
    void stageChanged(bool shown) override;

private:
    Ref<AnimationContainer> fire_;
    Ref<Image> letters_, extraPicture_;
};
