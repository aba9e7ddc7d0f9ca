// One cell of a scratch card, under the foil: an amount, its caption, and perhaps a multiplier badge and a win marker.
#pragma once
#include "game/models/scratchCard/ScratchItem.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Control.h"

class ScratchItemRenderer : public Control {
public:
    const std::optional<ScratchItem>& scratchItem() const { return scratchItem_; }
    void setScratchItem(const ScratchItem& item);
    /// The number on the multiplier badge (ScratchCell::attachedMultiplier); 1 means no badge. The cell does not show
    /// ScratchItem::multiplier.
    std::int32_t multiplier() const { return multiplier_; }
    void setMultiplier(std::int32_t multiplier);

    /// Fades in the win marker.
    void playWinAnimation(double delay);
    void hideWinningMarker();
    /// Whether the win marker is shown.
    bool isMarked() const { return marker_ && marker_->parent(); }

protected:
    void initialize() override;
    void draw() override;

private:
    /// The height is in design pixels, `middle` a fraction of the cell's height.
    Ref<XTextField> addLine(const XTextFieldStyle& style, double height, double middle);
    void drawBadge();

    std::optional<ScratchItem> scratchItem_;
    std::int32_t multiplier_ = 1;
    Ref<XTextField> amount_, caption_, badge_;
    Ref<View> marker_;
};
