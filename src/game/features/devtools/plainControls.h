// Unstyled controls for the developer dialogs. Sizes are in design pixels (720p).
#pragma once
#include "runtime/controls/LayoutGroup.h"
#include "runtime/controls/PickerList.h"

inline constexpr Color PLAIN_GREY = 0x707070;

/// Returns the small bitmap font of the developer dialogs.
TextFormat plainFormat(double size = 16, Color color = WHITE);
Ref<Label> plainLabel(std::string text, double size = 16);
Ref<Button> plainButton(std::string text, double width, double height, Color color = PLAIN_GREY);
/// Selects the first item without dispatching CHANGE.
Ref<PickerList> plainPicker(
    ListCollection::Items items, double width, double height, Color color = PLAIN_GREY);
/// Returns a row (Direction::right) or a column (Direction::down) with its children aligned at the top left.
Ref<LayoutGroup> plainGroup(Layout::Direction direction, double gap);

/// Returns a colour for the nth control. Neighbours are a golden angle apart in hue, and all suit white text.
Color paletteColor(int index);
