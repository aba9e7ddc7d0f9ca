// A list that wraps around like a wheel. The row that stops in the centre is selected.
#pragma once
#include "runtime/controls/List.h"

/// Dispatches CHANGE when it stops on another row and when the selection is set. The first item is selected initially.
class SpinnerList : public List {
public:
    SpinnerList(Ref<Layout> layout, Factory factory);

    void setSelectedIndex(int index) override;
    /// Scrolls in the shorter direction.
    void scrollToIndex(int index, double seconds = 0) override;

protected:
    Rect placeOf(int number) const override;
    int itemAtPlace(int number) const override;
    std::pair<int, int> placesInView() const override;
    ScrollAxis::Rest restingPlace(const ScrollAxis& axis) const override;
    void rested() override;
    void showContent() override;

private:
    double pitch() const;
    int placeInMiddle(double position) const;
    double position() const { return goesDown() ? verticalScrollPosition() : horizontalScrollPosition(); }
};
