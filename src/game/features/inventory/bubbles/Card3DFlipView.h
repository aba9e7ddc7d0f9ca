// The card of a customizer (such as a dauber) that is for sale. It shows a cover, the reverse side of the card, until
// its image has loaded, and then flips over.
#pragma once
#include "game/models/skinning/CustomizerItemBase.h"
#include "game/ui/widgets/FlipImageAssetContainer.h"

class AnimationContainer;

class Card3DFlipView : public Control {
public:
    /// The size of a card image in design pixels.
    static constexpr int WIDTH = 217, HEIGHT = 259;

    Card3DFlipView();
    ~Card3DFlipView() override;

    CustomizerItemBase* item() const { return item_; }
    void setItem(CustomizerItemBase* item);

protected:
    void initialize() override;
    void draw() override;

private:
    Ref<CustomizerItemBase> item_;
    Ref<FlipImageAssetContainer> assetContainer_;
    Ref<Image> cover_;
    Ref<AnimationContainer> loadingAnimation_;
};
