// Disposes views, but on iOS not while the game is in the background: there nothing may touch the graphics card.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/display/View.h"

class DelayedDisposalUtil : public Object {
public:
    static DelayedDisposalUtil* instance() { return shared<DelayedDisposalUtil>(); }

    DelayedDisposalUtil();

    void dispose(View* item);

private:
    void disposeWaiting();

    std::vector<Ref<View>> waiting_;
};
