// Simulated taps for tests. They go through the stage's hit test, so a covered or untouchable view gets nothing.
#pragma once
#include "runtime/display/Stage.h"

/// Sends one touch phase at a point in stage coordinates.
inline void touchStage(Stage* stage, TouchPhase phase, Point at)
{
    stage->touch(0, phase, stage->stageToWindow()(at));
}

/// Taps a point in stage coordinates.
inline void tapStage(Stage* stage, Point at)
{
    touchStage(stage, TouchPhase::began, at);
    touchStage(stage, TouchPhase::ended, at);
}

/// Taps a point in the view's own coordinates. Does nothing if the view is not on a stage.
inline void tap(const View* view, Point at)
{
    if (Stage* stage = view->stage())
        tapStage(stage, view->localToGlobal(at));
}

/// Taps the centre of the view.
inline void tap(const View* view)
{
    const Rect bounds = view->bounds();
    tap(view, {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2});
}
