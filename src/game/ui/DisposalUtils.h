// Destroys view hierarchies.
#pragma once

class View;

struct DisposalUtils {
    /// Removes and disposes all descendants and cancels their callbacks. The container stays in place, empty.
    static void destroy(View* container);
};
