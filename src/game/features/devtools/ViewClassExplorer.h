// While active, prints the chain of views under the pointer to the console whenever the pointer moves, to show which
// class draws that point.
#pragma once

struct ViewClassExplorer {
    static bool isActive();
    static void activate();
    static void deactivate();
    /// Switches between active and inactive.
    static void changeState() { isActive() ? deactivate() : activate(); }
};
