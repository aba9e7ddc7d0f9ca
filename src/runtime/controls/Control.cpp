#include "runtime/controls/Control.h"

#include "runtime/core/Phase.h"
#include "runtime/core/guarded.h"

namespace {

// Stops two controls that keep invalidating each other from hanging the frame.
constexpr int maxValidationsPerFrame = 20000;

}

// The controls waiting for validation. It is owned by the layout phase.
class LayoutQueue : public Object {
public:
    static LayoutQueue& current()
    {
        static Weak<LayoutQueue> queue;
        if (!queue) {
            auto made = make<LayoutQueue>();
            layoutPhase.add(always([made] { made->run(); }));
            queue = made;
        }
        return *queue.get();
    }

    void add(Control* control)
    {
        if (running_ && !control->drawing_)
            now_.emplace(depth(control), control);
        else
            next_.push_back(control);
    }

private:
    void run()
    {
        running_ = true;
        for (const auto& control : std::exchange(next_, {}))
            if (control)
                now_.emplace(depth(control), control);
        for (int left = maxValidationsPerFrame; left > 0 && !now_.empty(); --left) {
            Control* control = now_.extract(now_.begin()).mapped();
            if (!control)
                continue;
            control->queued_ = false;
            if (control->stage())
                guarded([control] { control->validate(); });
        }
        for (auto& [depth, control] : std::exchange(now_, {}))
            next_.push_back(control);
        running_ = false;
    }

    static int depth(const View* view)
    {
        int depth = 0;
        while ((view = view->parent()))
            ++depth;
        return depth;
    }

    std::vector<Weak<Control>> next_;
    std::multimap<int, Weak<Control>> now_; // ordered by depth in the tree
    bool running_ = false;
};

void Control::invalidate(Flags flags)
{
    (drawing_ ? invalidatedByDraw_ : invalid_) |= flags;
    enqueueForLayout();
}

void Control::enqueueForLayout()
{
    if (queued_ || !initialized_ || !stage())
        return;
    queued_ = true;
    LayoutQueue::current().add(this);
}

void Control::validate()
{
    initializeNow();
    if (drawing_ || !invalid_)
        return;

    struct Drawing {
        explicit Drawing(Control& control) : control(control) { control.drawing_ = true; }

        ~Drawing()
        {
            control.invalid_ = std::exchange(control.invalidatedByDraw_, 0);
            control.drawing_ = false;
        }

        Control& control;
    } drawing(*this);

    draw();
}

void Control::initializeNow()
{
    if (std::exchange(initialized_, true))
        return;
    initialize();
}

void Control::stageChanged(bool shown)
{
    if (!shown)
        return;
    initializeNow();
    if (invalid_)
        enqueueForLayout();
}

void Control::setWidth(double width)
{
    const double scale = std::abs(scaleX());
    explicitWidth_ = scale > 0 ? width / scale : width;
    if (*explicitWidth_ == width_)
        return;
    changeSize(*explicitWidth_, height_);
    invalidate(SIZE);
}

void Control::setHeight(double height)
{
    const double scale = std::abs(scaleY());
    explicitHeight_ = scale > 0 ? height / scale : height;
    if (*explicitHeight_ == height_)
        return;
    changeSize(width_, *explicitHeight_);
    invalidate(SIZE);
}

void Control::setSize(double width, double height)
{
    setWidth(width);
    setHeight(height);
}

void Control::setSizeInternal(double width, double height)
{
    changeSize(explicitWidth_.value_or(width), explicitHeight_.value_or(height));
}

void Control::changeSize(double width, double height)
{
    if (width == width_ && height == height_)
        return;
    width_ = width;
    height_ = height;
    dispatchEvent(RESIZE);
    auto* above = dynamic_cast<Control*>(parent());
    if (above && !above->drawing_)
        above->childResized();
}

void Control::setScaleX(double scale)
{
    if (scale == scaleX())
        return;
    View::setScaleX(scale);
    invalidate(SIZE);
}

void Control::setScaleY(double scale)
{
    if (scale == scaleY())
        return;
    View::setScaleY(scale);
    invalidate(SIZE);
}
