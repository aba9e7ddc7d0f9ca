// The flaming game logo at the top of the lobby.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "game/assets/ImageAsset.h"
#include "runtime/display/Image.h"

/// The width and height are those of the lettering. The flames extend beyond them.
class LobbyLogo : public View {
public:
    /// `extraImage` is an optional event image beside the lettering. `shift` is the position of that image in the logo,
    /// in design pixels.
    LobbyLogo(const ImageAsset* extraImage, Point shift);

    double width() const override { return letters_->width() * std::abs(scaleX()); }
    double height() const override { return letters_->height() * std::abs(scaleY()); }
    /// Like height(), but reaches down to the bottom of the event image if that is lower.
    double depth() const;

protected:
    void stageChanged(bool shown) override;

private:
    Ref<AnimationContainer> fire_;
    Ref<Image> letters_, extraImage_;
};
