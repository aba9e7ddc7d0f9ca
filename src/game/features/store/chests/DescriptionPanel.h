// The "INCLUDES:" list beside the store's chest.
#pragma once
#include "runtime/display/View.h"

/// One line of the list: an icon and an HTML text on a plate.
class DescriptionItemRenderer : public View {
public:
    DescriptionItemRenderer(const Ref<View>& icon, std::string text);

    void animateAppearance(double delay);

private:
    Ref<View> icon_, label_;
};

class DescriptionPanel : public View {
public:
    DescriptionPanel();

    void animateAppearance(double delay);

private:
    Ref<View> title_;
    std::vector<Ref<DescriptionItemRenderer>> lines_;
};
