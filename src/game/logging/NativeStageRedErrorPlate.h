// A red error banner above the whole game. Developers always see it; players only after a hidden tap gesture.
#pragma once

/// Shows the first message and a count of all messages. After `timeToShow` seconds it slides off the top of
/// the screen, leaving a thin strip visible.
struct NativeStageRedErrorPlate {
    static void show(int timeToShow, const std::string& text = {}, bool replaceAndKeepTextInThisCall = false);
    /// Shows an existing banner, even to a non-developer.
    static void prodShow(int timeToShow);
    static bool isActivated();
    /// Slides the banner back in. Times are in seconds.
    static void appear(int timeToShow = 5);
};
