// The last tile of a multipart offer: the bonus chest, which can be taken once every pack is bought.
#pragma once
#include "game/features/offers/OfferPackRenderer.h"

class AnimationContainer;
class XButton;

/// The tile's origin is its centre. Times are in seconds.
class OfferChestPackRenderer : public Control {
public:
    /// `chestCount` is the number of chests in the bonus. `isComplete` is true if every pack has been bought. Only then
    /// does the tile have a button, which calls `onGetChestCallback`. The button shows `bonusRemainCount`, the number
    /// of chests that the player has not taken yet. Pass 0 for a single chest, to show no number.
    OfferChestPackRenderer(int chestType, int chestCount, OfferPackRenderer::Background backgroundType,
        int bonusRemainCount = 0, bool isComplete = false, Callback<> onGetChestCallback = {});
    ~OfferChestPackRenderer() override;

    bool isComplete() const { return isComplete_; }
    void setIsComplete(bool complete);

    void tweenAppear(double delay);
    /// Plays the smoke effect. Further calls on the same tile do nothing.
    void showSmokeExplosion();

    Rect bounds() const override { return {-ownWidth() / 2, -ownHeight() / 2, ownWidth(), ownHeight()}; }

protected:
    void initialize() override;
    void draw() override;

private:
    Image* addImage(std::string_view name);
    void showLines();
    void showButton(bool animated);

    const int chestType_, chestCount_;
    const OfferPackRenderer::Background backgroundType_;
    const int bonusRemainCount_;
    bool isComplete_;
    const Callback<> onGetChestCallback_;
    Ref<Image> chest_;
    Ref<XTextField> freeLine_, nameLine_;
    Ref<XButton> getButton_;
    Ref<AnimationContainer> smoke_;
};
