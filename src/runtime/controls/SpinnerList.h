// A list that wraps around like a wheel. The row that stops in the centre is selected.
#pragma once
#include "runtime/controls/List.h"

/// Dispatches CHANGE whenever another item becomes selected. The first item is selected initially.
class SpinnerList : public List {
public:
    SpinnerList(Ref<Layout> layout, Factory factory);

    /// Selects the item and jumps to it.
    void setSelectedIndex(int index) override;
    /// Scrolls to the item in the shorter direction, and selects it on arrival. With 0 seconds it jumps there.
    void scrollToIndex(int index, double seconds = 0) override;

protected:
    Rect slotArea(int slot) const override;
    /// Slots continue without end in both directions, and the items repeat in them. A single item is shown once.
    int itemAtSlot(int slot) const override;
    std::pair<int, int> visibleSlots() const override;
    ScrollAxis::Rest restAfterRelease(const ScrollAxis& axis) const override;
    void scrollCompleted() override;
    void showContent() override;

private:
    double pitch() const; // the distance from one row to the next
    int centerSlot(double position) const;
    double position() const { return isVertical() ? verticalScrollPosition() : horizontalScrollPosition(); }
};
