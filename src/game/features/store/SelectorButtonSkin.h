// The face (skin) of a tab button beside a full-screen panel: a label on a transparent hit area.
#pragma once
#include "runtime/display/View.h"

class SelectorButtonSkin : public View {
public:
    SelectorButtonSkin(std::string text, bool selected);
};
