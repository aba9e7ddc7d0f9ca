// The name of the game over the lobby, in flames.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "runtime/display/Image.h"

/// As large as its letters; the flames reach beyond them.
class LobbyLogo : public View {
public:
    LobbyLogo();

    double width() const override { return letters_->width() * std::abs(scaleX()); }
    double height() const override { return letters_->height() * std::abs(scaleY()); }

protected:
    void stageChanged(bool shown) override;

private:
    Ref<AnimationContainer> fire_;
    Ref<Image> letters_;
};
