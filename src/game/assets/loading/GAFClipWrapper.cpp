/*
 * Passes changes to frame events and sequences on to the timeline, and the clip itself back to the
 * asset that pools it.
 */
#include "game/assets/loading/GAFClipWrapper.h"

#include "game/assets/MovieClipAsset.h"

GAFClipWrapper::GAFClipWrapper(Ref<Timeline> timeline, MovieClipAsset* asset)
    : Clip(std::move(timeline)), asset_(asset)
{
}

void GAFClipWrapper::returnToPool()
{
    // The reference is weak, so a clip made without an asset, or one that outlives it, is not
    // pooled.
    if (asset_)
        asset_->putToPool(this);
}

void GAFClipWrapper::addEventOnFrame(int frame, std::string event, std::string data)
{
    timeline()->addEvent(frame, {std::move(event), std::move(data)});
}

void GAFClipWrapper::removeEventOnFrame(int frame, std::string_view event)
{
    timeline()->removeEvent(frame, event);
}

void GAFClipWrapper::addAnimationSequence(std::string id, int startFrame, int endFrame)
{
    timeline()->sequences.push_back({std::move(id), startFrame, endFrame});
}

void GAFClipWrapper::clearAnimationSequence(std::string_view id)
{
    // This leaves the sequence before its entry is removed from the timeline.
    clearSequence();
    if (id.empty())
        timeline()->sequences.clear();
    else
        timeline()->removeSequence(id);
}
