// A way that the side menu offers, and perhaps how many things wait at its end.
#pragma once
#include "game/features/sideMenu/SideMenuBlock.h"

class Image;
class XTextField;

class OptionButton : public SideMenuBlock {
public:
    /// With the line below it
    static constexpr double PITCH = 79;

    OptionButton(const Texture& icon, const std::string& text);
    ~OptionButton() override;

    /// 0 or less shows none.
    void setLabelCount(int count);

private:
    Ref<Image> countBadge_;
    Ref<XTextField> countLabel_;
};
