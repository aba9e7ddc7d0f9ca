// Prints the chain of views under the pointer to the console, to show which class draws that point.
#pragma once

struct ViewClassExplorer {
    static bool isActive();
    static void activate();
    static void deactivate();
    static void changeState() { isActive() ? deactivate() : activate(); }
};
