// The face (skin) of one of the store's tab buttons: a label on a transparent hit area.
#pragma once
#include "runtime/display/View.h"

/// Each button has two of these: one for its normal and one for its selected state.
class SelectorButtonSkin : public View {
public:
    SelectorButtonSkin(std::string text, bool selected);
};
