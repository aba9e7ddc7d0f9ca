// The flaming game logo at the top of the lobby.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "game/assets/ImageAsset.h"
#include "runtime/display/Image.h"

/// Its size is that of the lettering; the flames extend beyond it.
class LobbyLogo : public View {
public:
    /// `extraImage` is an optional event image beside the lettering. `shift` is its offset in design pixels (720p).
    LobbyLogo(const ImageAsset* extraImage, Point shift);

    double width() const override { return letters_->width() * std::abs(scaleX()); }
    double height() const override { return letters_->height() * std::abs(scaleY()); }
    /// Returns how far the logo extends downwards, including the event image.
    double depth() const;

protected:
    void stageChanged(bool shown) override;

private:
    Ref<AnimationContainer> fire_;
    Ref<Image> letters_, extraImage_;
};
