// A wheel of rows that goes round without end. The row that rests in the middle is the selected one.
#pragma once
#include "runtime/controls/List.h"

/// CHANGE comes when it rests on another row and when the selection is set. With its first items it selects the
/// first.
class SpinnerList : public List {
public:
    SpinnerList(Ref<Layout> layout, Factory factory);

    void setSelectedIndex(int index) override;
    /// Turns the shorter way.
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
