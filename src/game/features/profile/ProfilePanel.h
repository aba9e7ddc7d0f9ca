// A light panel with a title. Two of them form the lower part of the profile.
#pragma once
#include "game/ui/widgets/StarTitle.h"
#include "runtime/controls/Control.h"

/// Subclasses build their content in initialize(), after calling the base class.
class ProfilePanel : public Control {
public:
    /// Design pixels (720p).
    static constexpr double WIDTH = 598, HEIGHT = 333;

    /// Creates a panel's background image. The size is in design pixels.
    static Ref<Image> panel(double width, double height);

protected:
    ProfilePanel(std::string title, Color titleColor);
    void initialize() override;

    /// Makes the title bounce, timed for the end of the profile's entrance animation.
    void bumpTitle();

private:
    Ref<StarTitle> title_;
};
