// The base class of views with deferred layout: buttons, lists, dialogs.
//
// A change only invalidates the control. It is validated once per frame, after animation, parents before children.
// Invalidating it during draw() takes effect in the next frame.
#pragma once
#include "runtime/display/View.h"

class Control : public View {
public:
    /// What has changed since the last draw(): the content, the state (such as pressed), the size or layout, the
    /// selection, the skin (see Button) or the scroll position.
    using Flags = std::uint32_t;
    static constexpr Flags DATA = 1, STATE = 2, SIZE = 4, SELECTED = 8, SKIN = 16, SCROLLED = 32;
    /// The first flag that subclasses may define: OWN, OWN << 1, ...
    static constexpr Flags OWN = 1 << 16;
    static constexpr Flags ALL = ~Flags(0);

    /// Dispatched by controls with a value or a selection, such as TextInput and List, when it has changed.
    static constexpr EventType<> CHANGE{"change"};
    /// Dispatched when the control's size has changed, but not when only its scale has.
    static constexpr EventType<> RESIZE{"resize"};

    void invalidate(Flags flags = ALL);
    /// Returns true if any of the flags is set. During draw(), refers to the flags being handled.
    bool isInvalid(Flags flags = ALL) const { return invalid_ & flags; }

    /// Runs a pending draw() immediately, even off the stage, so that sizes are up to date.
    void validate();

    bool initialized() const { return initialized_; }

    /// The explicit or measured size times the scale, regardless of the children's bounds. The setters also take scaled
    /// lengths, and set the explicit size.
    double width() const override { return width_ * std::abs(scaleX()); }
    void setWidth(double width) override;
    double height() const override { return height_ * std::abs(scaleY()); }
    void setHeight(double height) override;
    void setSize(double width, double height);
    void setScaleX(double scale) override;
    void setScaleY(double scale) override;

    Rect bounds() const override { return {0, 0, width_, height_}; }

protected:
    /// Called once, when the control is first added to the stage or validated. Create children here.
    virtual void initialize() { }

    /// Called after invalidation. The first time, all flags are set.
    virtual void draw() { }

    /// Sets the measured size, in local units. It applies where no explicit size is set. Doesn't invalidate.
    void setSizeInternal(double width, double height);

    /// The size in local units.
    double ownWidth() const { return width_; }
    double ownHeight() const { return height_; }

    /// The explicit size in local units; nullopt where the control measures itself.
    std::optional<double> explicitWidth() const { return explicitWidth_; }
    std::optional<double> explicitHeight() const { return explicitHeight_; }

    /// Called when the size of a direct child control has changed, except during this control's own draw().
    virtual void childResized() { }

    void stageChanged(bool shown) override;

private:
    friend class LayoutQueue;
    void initializeNow();
    void changeSize(double width, double height);
    void enqueueForLayout();

    Flags invalid_ = ALL;
    Flags invalidatedByDraw_ = 0; // flags set during draw(), for the next validation
    double width_ = 0, height_ = 0;
    std::optional<double> explicitWidth_, explicitHeight_;
    bool initialized_ = false;
    bool drawing_ = false;
    bool queued_ = false;
};
