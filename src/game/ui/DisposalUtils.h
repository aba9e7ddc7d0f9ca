// Takes views down for good.
#pragma once

class View;

struct DisposalUtils {
    /// All that lies in the container leaves it, gives back what it holds and ends what it had started. The container
    /// stays where it is, empty.
    static void destroy(View* container);
};
