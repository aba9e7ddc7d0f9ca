// A container that positions its children with a Layout.
#pragma once
#include "runtime/controls/Layout.h"

/// The group is as large as its children need, unless it is given a size. When a child that is a Control changes its
/// size, the group updates its layout. After resizing any other child, invalidate the group.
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
