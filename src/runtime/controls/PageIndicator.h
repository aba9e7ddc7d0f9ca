// The row of dots below pages, one of them for the page that is shown.
#pragma once
#include "runtime/controls/LayoutGroup.h"

/// Touched beside the selected dot, it turns the page that way. CHANGE tells of each other index, whoever set it.
class PageIndicator : public LayoutGroup {
public:
    using Symbol = std::function<Ref<View>()>;

    PageIndicator(Symbol normal, Symbol selected);

    int pageCount() const { return pageCount_; }
    void setPageCount(int count);
    int selectedIndex() const { return selectedIndex_; }
    /// Kept within the pages.
    void setSelectedIndex(int index);

protected:
    void touched(const Touches& touches) override;
    void draw() override;
    View* hitInside(Point point) override { return bounds().contains(point) ? this : nullptr; }

private:
    Symbol normal_, selected_;
    int pageCount_ = 0;
    int selectedIndex_ = 0;
    bool pressed_ = false;
};
