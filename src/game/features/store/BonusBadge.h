// The ribbon that shows a pack's bonus: "40%" above "MORE".
#pragma once
#include "runtime/display/Image.h"

class XTextField;

/// The origin is the ribbon's top right corner.
class BonusBadge : public View {
public:
    BonusBadge(std::string_view texture, std::uint32_t percentBonus);

    void animateAppearance(double delay);

private:
    Ref<Image> ribbon_;
    Ref<XTextField> topLabel_, bottomLabel_;
};
