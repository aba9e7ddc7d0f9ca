// The scrolling panel of the developer dialogs (ServiceDialog and QuestServiceDialog): flat coloured controls, laid
// out in centred rows.
#pragma once
#include "runtime/controls/PickerList.h"
#include "runtime/controls/Scroller.h"
#include "runtime/controls/Slider.h"

class BaseDialog;

/// Each add...() method appends one control. Widths are design pixels.
class ServicePanel : public ScrollContainer {
public:
    /// Selects the colour of a dropdown list's row. `none` is the list's own colour.
    enum class RowState { none, enabled, disabled, debug };

    /// A row of a dropdown list.
    struct PickerItem {
        std::string text;
        RowState state = RowState::none;
        Callback<> onSelect;
    };

    ServicePanel();

    /// Without a colour the button takes the next one of the palette.
    Button* addButton(const std::string& label, Callback<> callback, std::optional<Color> color = {});
    void addLabel(const std::string& text);
    void addDivider();
    /// `callback` receives later changes, not the initial `value`. `thumbCallback` is called when the thumb is
    /// tapped.
    void addSlider(const std::string& caption, double width, const ValueRange& range, double value,
        Callback<double> callback, Callback<> thumbCallback = {});
    /// `onSelect` is not called for the initial selection.
    void addDropdownList(double width, const std::vector<PickerItem>& items, int selectedIndex = 0);

    /// Fills the dialog's window below its title, and lays out the rows. `bottom` is the y of the panel's lower
    /// edge in the dialog.
    void fit(const BaseDialog& dialog, double bottom);

protected:
    Size contentSize() override { return {ownWidth(), contentHeight_}; }

private:
    explicit ServicePanel(Ref<View> container);

    Color nextColor();
    void layOutRows(double width);

    Ref<Quad> backdrop_;
    Ref<View> container_;
    std::vector<Ref<View>> dividers_;
    int buttonColorIndex_ = 0;
    double contentHeight_ = 0;
};
