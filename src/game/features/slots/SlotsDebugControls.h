// Developer buttons on the slot machine that force results and show sample texts on its LED screen (the indicator).
#pragma once
#include "runtime/display/View.h"

class SlotMachineIndicator;
class SlotsDialog;

/// Tapping an invisible area in the top left corner of the stage toggles the buttons.
class SlotsDebugControls : public View {
public:
    SlotsDebugControls(SlotsDialog* dialog, SlotMachineIndicator* indicator);

    void resize(const Rect& stageArea);

private:
    void addSpinButtons(SlotsDialog* dialog);
    void addTextButtons(SlotMachineIndicator* indicator);
    void addButton(std::string label, Callback<> action);

    Ref<View> toggle_;
    Ref<View> column_ = make<View>();
};
