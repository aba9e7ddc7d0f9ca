// Building blocks of the store's tabs. All positions and sizes are in design pixels.
#pragma once
#include "game/store/StorePlaqueStyle.h"
#include "game/ui/addViews.h"
#include "runtime/controls/Button.h"
#include "runtime/controls/Layout.h"
#include "runtime/core/angle.h"

namespace storeViews {

/// The size of the panel that a tab fills.
constexpr double TAB_WIDTH = 915, TAB_HEIGHT = 592;

/// Adds a plaque: an outer background, and an inner one below a header band. The backgrounds are
/// "store/dark_COLOUR_background" and "store/light_COLOUR_background", or white ones tinted by the style.
void addPlaque(View* parent, std::string_view colour, Size size, double headerHeight,
    const std::optional<StorePlaqueStyle>& style = {});
/// Adds the red line that strikes through a label's text.
Image* addStrikeThrough(View* parent, const XTextField* label);

/// Adds a transparent button.
Button* addTouchArea(View* parent, Size size);
/// Adds the green price button with its pivot in its centre.
Button* addPriceButton(View* parent, std::string text, bool withCashIcon, Point centre);

/// Fades the view in over 0.4 s.
void fadeIn(View* view, double delay, Ease curve = Ease::linear);
/// Scales the view up from zero with an overshoot, faster than UIUtils::makePopTween().
void quickPop(View* view, double delay);
/// Runs `call` after `delay` seconds, or immediately if the delay is 0.
void callAfter(double delay, const Callback<>& call);

}
