#include "runtime/clips/Timeline.h"

#include "runtime/clips/ClipBundle.h"

Timeline::Frame& Timeline::frameAt(int index)
{
    return frames.at(std::size_t(std::clamp(index, 0, int(frames.size()) - 1)));
}

void Timeline::addEvent(int index, FrameEvent event)
{
    frameAt(index).events.push_back(std::move(event));
}

void Timeline::removeEvent(int index, std::string_view name)
{
    std::vector<FrameEvent>& events = frameAt(index).events;
    const auto found = std::ranges::find(events, name, &FrameEvent::name);
    if (found != events.end())
        events.erase(found);
}

const Timeline::Sequence* Timeline::sequence(std::string_view name) const
{
    const auto found = std::ranges::find(sequences, name, &Sequence::name);
    return found == sequences.end() ? nullptr : &*found;
}

void Timeline::removeSequence(std::string_view name)
{
    const auto found = std::ranges::find(sequences, name, &Sequence::name);
    if (found != sequences.end())
        sequences.erase(found);
}

void Timeline::insertLayer(const std::string& id, std::string_view above, std::size_t depth)
{
    if (bundle && bundle->timeline(id))
        return;
    auto layer = make<Timeline>();
    layer->name = id;
    layer->frames.resize(1);
    if (bundle)
        bundle->add(layer);

    const int part = int(parts.size());
    parts.push_back({id, {}, layer});
    for (Frame& frame : frames) {
        auto place = frame.instances.begin() + std::ptrdiff_t(std::min(depth, frame.instances.size()));
        if (!above.empty()) {
            place = std::ranges::find_if(frame.instances,
                [&](const Instance& instance) { return parts[std::size_t(instance.part)].id == above; });
            if (place == frame.instances.end())
                continue;
        }
        frame.instances.insert(place, Instance{part});
    }
}
