// A red error banner above the whole game. Developers always see it; players only after a hidden tap gesture.
#pragma once

/// Keeps the first message and counts later ones. After `timeToShow` it slides up, leaving a narrow edge.
struct NativeStageRedErrorPlate {
    static void show(int timeToShow, const std::string& text = {}, bool replaceAndKeepTextInThisCall = false);
    /// Shows an existing banner, even to a non-developer.
    static void prodShow(int timeToShow);
    static bool isActivated();
    /// Slides the banner back in. Times are in seconds.
    static void appear(int timeToShow = 5);
};
