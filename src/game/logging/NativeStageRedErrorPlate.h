// A red error banner (plate) above the whole game. Developers always see it; players only after a hidden tap gesture.
#pragma once

/// Shows how many errors there have been and the text of the first one. After `timeToShow` seconds the banner slides
/// off the top of the screen, leaving a thin strip visible.
struct NativeStageRedErrorPlate {
    /// Counts an error and slides the banner in. The banner keeps the text of the first error, unless
    /// `replaceAndKeepTextInThisCall` is set: from then on it shows `text` instead.
    static void show(int timeToShow, const std::string& text = {}, bool replaceAndKeepTextInThisCall = false);
    /// Called after the tap gesture. Makes the banner visible to the player. Does nothing if there has been no error.
    /// `timeToShow` is ignored.
    static void prodShow(int timeToShow);
    /// Whether there has been an error.
    static bool isActivated();
    /// Slides the banner in again for `timeToShow` seconds. Does nothing if there has been no error. Players see this
    /// only after prodShow().
    static void appear(int timeToShow = 5);
};
