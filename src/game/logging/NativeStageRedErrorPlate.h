// A red plate above everything, which tells developers that something went wrong. Others have to know where to tap.
#pragma once

/// It keeps the first text and counts the others. After its time it slides up, but for a narrow edge.
struct NativeStageRedErrorPlate {
    static void show(int timeToShow, const std::string& text = {}, bool replaceAndKeepTextInThisCall = false);
    /// Brings a plate to the display that is there already, whoever plays.
    static void prodShow(int timeToShow);
    static bool isActivated();
    /// Slides it in again. Times are in seconds.
    static void appear(int timeToShow = 5);
};
