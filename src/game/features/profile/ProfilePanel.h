// A light panel with a title. Two of them form the lower part of the profile.
#pragma once
#include "game/ui/widgets/StarTitle.h"
#include "runtime/controls/Control.h"

/// Subclasses build their content in initialize(), after calling the base class.
class ProfilePanel : public Control {
public:
    /// Design pixels (720p).
    static constexpr double WIDTH = 598, HEIGHT = 333;

    static Ref<Image> panel(double width, double height);

protected:
    ProfilePanel(std::string title, Color titleColor);
    void initialize() override;

    /// Bounces the title as the panel lands.
    void bumpTitle();

private:
    Ref<StarTitle> title_;
};
