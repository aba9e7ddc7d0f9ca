// Styles and small builders shared by the tournament dialogs. Positions and sizes are design pixels.
#pragma once
#include "game/ui/addViews.h"

namespace tournamentViews {

/// The look of a league in the tournament dialogs. The first three places are leagues too.
struct LeagueStyle {
    std::string_view name; // "1st", "2nd", "3rd", "gold", "silver" or "bronze"
    std::string_view marker; // texture of the icon beside a rank in this league; empty for none
    const XTextFieldStyle* rankStyle;
    Color color;
    /// True for 1st, 2nd and 3rd place; false for the gold, silver and bronze leagues.
    bool isPlace;
};

/// Returns the style of the league with this name. Any other name gets a plain white style without a marker.
const LeagueStyle& leagueStyle(std::string_view league);
/// Adds the league's marker, if it has one, centred on the point. The markers of the first three places are
/// shifted a little up and to the left.
void addMarker(View* parent, const LeagueStyle& league, Point center);

/// Returns true if bots should be shown in red, which is the case in developer builds and for admins.
bool revealsBots();

/// Adds a faint white band.
void addBand(View* parent, const Rect& area);

/// The vertical extent of a dialog's window image, in the dialog's coordinates. The image fills the stage's height,
/// which on tablets is greater than the dialog's height.
struct Window {
    double top, height;
};

/// `background` is the dialog's window image. Call this after BaseDialog::resize(), which places the image.
Window windowOf(const Image* background);

}
