// Disposes views. On iOS, defers disposal while the game is in the background, where GPU calls are forbidden.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/display/View.h"

class DelayedDisposalUtil : public Object {
public:
    static DelayedDisposalUtil* instance() { return shared<DelayedDisposalUtil>(); }

    DelayedDisposalUtil();

    /// Disposes the view now, or when the game returns to the foreground.
    void dispose(View* item);

private:
    void disposeWaiting();

    std::vector<Ref<View>> waiting_;
};
