// Half of the lower part of the profile: a pale panel with its title.
#pragma once
#include "game/ui/widgets/StarTitle.h"
#include "runtime/controls/Control.h"

/// Subclasses build their content once, and call the base first.
class ProfilePanel : public Control {
public:
    /// In pixels of the large pictures.
    static constexpr double WIDTH = 598, HEIGHT = 333;

    static Ref<Image> panel(double width, double height);

protected:
    ProfilePanel(std::string title, Color titleColor);
    void initialize() override;

    /// The title gives a start as the panel lands.
    void bumpTitle();

private:
    Ref<StarTitle> title_;
};
