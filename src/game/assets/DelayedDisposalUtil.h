// Calls View::dispose(), which releases a view's GPU resources. On iOS, GPU calls are forbidden while the game is in
// the background, so the call waits until the game returns to the foreground.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/display/View.h"

/// Use it for views that may be disposed while the game is in the background.
class DelayedDisposalUtil : public Object {
public:
    static DelayedDisposalUtil* instance() { return shared<DelayedDisposalUtil>(); }

    DelayedDisposalUtil();

    void dispose(View* item);

private:
    void disposeWaiting();

    std::vector<Ref<View>> waiting_;
};
