// The base of whatever lays itself out: buttons, lists, dialogs.
//
// A change only marks the control. It is drawn anew once in the frame, after everything has moved and parents
// before their children; what is marked while it draws waits for the next frame.
#pragma once
#include "runtime/display/View.h"

class Control : public View {
public:
    using Flags = std::uint32_t;
    static constexpr Flags DATA = 1, STATE = 2, SIZE = 4, SELECTED = 8, SKIN = 16, SCROLLED = 32;
    /// The first of the flags that subclasses may give a meaning of their own: OWN, OWN << 1 ...
    static constexpr Flags OWN = 1 << 16;
    static constexpr Flags ALL = ~Flags(0);

    static constexpr EventType<> CHANGE{"change"};
    static constexpr EventType<> RESIZE{"resize"};

    void invalidate(Flags flags = ALL);
    /// Whether any of these is marked, or while drawing, whether it is drawn for one of them.
    bool isInvalid(Flags flags = ALL) const { return invalid_ & flags; }

    /// Draws now what is marked, on the stage or not, so that sizes are right.
    void validate();

    bool initialized() const { return initialized_; }

    /// The size that was set or that the control has chosen, whatever its children cover.
    double width() const override { return width_ * std::abs(scaleX()); }
    void setWidth(double width) override;
    double height() const override { return height_ * std::abs(scaleY()); }
    void setHeight(double height) override;
    void setSize(double width, double height);
    void setScaleX(double scale) override;
    void setScaleY(double scale) override;

    Rect bounds() const override { return {0, 0, width_, height_}; }

protected:
    /// Once, when the control first comes onto the stage or is first validated: the place to make children.
    virtual void initialize() { }

    /// After something was marked; the first time everything is.
    virtual void draw() { }

    /// The control chooses its size itself, where nobody has set one. Marks nothing.
    void setSizeInternal(double width, double height);

    /// In the control's own units.
    double ownWidth() const { return width_; }
    double ownHeight() const { return height_; }

    /// Empty where the control chooses its size itself.
    std::optional<double> wantedWidth() const { return wantedWidth_; }
    std::optional<double> wantedHeight() const { return wantedHeight_; }

    /// A control directly below this one has another size now, and this one had no hand in it.
    virtual void childResized() { }

    void stageChanged(bool shown) override;

private:
    friend class LayoutQueue;
    void initializeNow();
    void changeSize(double width, double height);
    void waitForLayout();

    Flags invalid_ = ALL;
    Flags marked_ = 0; // while drawing, for the next time
    double width_ = 0, height_ = 0;
    std::optional<double> wantedWidth_, wantedHeight_;
    bool initialized_ = false;
    bool drawing_ = false;
    bool waiting_ = false;
};
