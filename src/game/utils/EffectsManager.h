// Effects that any view can use.
#pragma once

struct EffectsManager {
    /// A red text that rises from the middle of the stage. An empty one is not shown.
    static void showScreenText(const std::string& text);
};
