// The "INCLUDES:" list in the store's chests tab. It shows how many power-ups, cards and other items are in the premium
// chest that the tab sells.
#pragma once
#include "runtime/display/View.h"

/// One line of the list: an icon and an HTML text on a plate.
class DescriptionItemRenderer : public View {
public:
    DescriptionItemRenderer(const Ref<View>& icon, std::string text);

    /// Starts the entrance animation after `delay` seconds.
    void animateAppearance(double delay);

private:
    Ref<View> icon_, label_;
};

class DescriptionPanel : public View {
public:
    DescriptionPanel();

    /// Starts the entrance animations of the title and the lines after `delay` seconds.
    void animateAppearance(double delay);

private:
    Ref<View> title_;
    std::vector<Ref<DescriptionItemRenderer>> lines_;
};
