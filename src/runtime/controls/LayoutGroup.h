// A group that puts its children in their places.
#pragma once
#include "runtime/controls/Layout.h"

/// As large as its children need, unless it is given a size. Controls among them tell when they grow; after
/// a change of another view's size, invalidate the group.
class LayoutGroup : public Control {
public:
    explicit LayoutGroup(Ref<Layout> layout);
    Layout* layout() const { return layout_; }

protected:
    void draw() override;
    void childResized() override { invalidate(SIZE); }
    void childInserted(View*) override { invalidate(SIZE); }
    void childRemoved(View*) override { invalidate(SIZE); }

private:
    Ref<Layout> layout_;
};
