// A red error banner (plate) above the whole game. Developers always see it; players only after a hidden tap gesture.
#pragma once

/// Shows the first message and a count of all messages. After `timeToShow` seconds it slides off the top of
/// the screen, leaving a thin strip visible.
struct NativeStageRedErrorPlate {
    /// Reports an error. Only the count changes if a message is already shown, unless `replaceAndKeepTextInThisCall` is
    /// set: then `text` replaces that message.
    static void show(int timeToShow, const std::string& text = {}, bool replaceAndKeepTextInThisCall = false);
    /// Shows an existing banner to a player of the production build. `timeToShow` is ignored.
    static void prodShow(int timeToShow);
    /// Whether there has been an error message.
    static bool isActivated();
    /// Slides an existing banner back in for `timeToShow` seconds.
    static void appear(int timeToShow = 5);
};
