// Finds out which views react to taps.
#pragma once
#include "game/features/chests/ChestSlotView.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/widgets/InvisibleButton.h"
#include "runtime/controls/Button.h"
#include "runtime/controls/Slider.h"
#include "runtime/controls/TextInput.h"

inline bool isControl(const View* view)
{
    return view->handCursor() || (view->parent() && view->hasEventListener(View::TOUCH))
        || DialogsManager::isAny<Button, InvisibleButton, ChestSlotView, Slider, TextInput>(view);
}

/// Returns the view itself or its closest ancestor that reacts to taps. Returns null if there is none.
inline View* controlOf(View* view)
{
    while (view && !isControl(view))
        view = view->parent();
    return view;
}
