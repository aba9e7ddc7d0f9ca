// A side menu entry with an optional count badge.
#pragma once
#include "game/features/sideMenu/SideMenuBlock.h"

class Image;
class XTextField;

class OptionButton : public SideMenuBlock {
public:
    /// The height of an entry with its separator line, in design pixels.
    static constexpr double PITCH = 79;

    OptionButton(const Texture& icon, const std::string& text);
    ~OptionButton() override;

    /// A count of 0 or less hides the badge.
    void setLabelCount(int count);

private:
    Ref<Image> countBadge_;
    Ref<XTextField> countLabel_;
};
