// A container that positions its children with a Layout.
#pragma once
#include "runtime/controls/Layout.h"

/// It fits its children unless given a size. It notices when child controls resize; after resizing any other child,
/// invalidate the group.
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
