// The card tile of the collections and inventory grids.
#pragma once
#include "game/features/collections/cards/ICardRenderer.h"
#include "game/ui/widgets/FlipImageAssetContainer.h"
#include "runtime/core/Tween.h"

class AnimationContainer;
class XTextField;

/// Shows an owned card with its count, and any other card face down. Dispatches TRIGGERED when an owned card
/// is tapped. Subclasses supply the card through the virtual functions and call changeCard() in their setter.
class CardItemRenderer : public ICardRenderer {
public:
    /// Bubbles when a burn animation starts.
    static constexpr EventType<> EVENT_CARD_BURN{"EVENT_CARD_BURN"};
    static constexpr EventType<> APPEAR_ANIMATION_COMPLETE{"appearAnimationComplete"};

    /// The size of a card image in design pixels.
    static constexpr int WIDTH = 217, HEIGHT = 259;
    static constexpr double CARD_SCALE = 0.85;
    /// The length of the appear animation in seconds.
    static constexpr double APPEAR_TIME = 1.1;

    CardItemRenderer();
    ~CardItemRenderer() override;

    int index() const override { return index_; }
    void setIndex(int index) { index_ = index; }

    /// Shows the card back and hides the image and the count.
    void showPlaceholder();
    /// Flips the card face up, after loading its image if necessary, then dispatches APPEAR_ANIMATION_COMPLETE.
    void animateNew();

    Rect bounds() const override;

protected:
    virtual bool hasItem() const = 0;
    /// In design pixels.
    virtual double countBackgroundWidth() const = 0;
    virtual std::string countLabelText() const = 0;
    virtual ImageAssetContainer::Source cardBackSource() const = 0;
    /// Returns the screen to add the burn animation to, so that it is drawn above the screen's dimming
    /// layer. If null, the animation is added to the tile.
    virtual View* burnAnimationContainer() const = 0;

    void initialize() override;
    void draw() override;
    void stageChanged(bool shown) override;

    virtual void commitData();
    /// `isLast` is true if no copy is left.
    virtual void showCardBurn(bool isLast);
    virtual void handler_daubCardSplashAnimationComplete();

    /// Drops the old card's pending image load and burn animation. Call it just before replacing the card.
    void changeCard();
    void setCountBackground(std::string_view textureName);
    static void makePopTween(View* target, double delay, double scaleStart = 1.2, double scaleTarget = 1);

private:
    Ref<View> createLoadingSkin();
    void showFace(bool shown);
    void showHeldCard();
    void showLoading(bool loading);
    void reloadImage(bool flip);
    void popCount(double delay);
    void onTap();
    void onImageLoaded();
    void startBurnAnimation();
    void followTile();
    void removeBurnAnimation();
    void removeGrayBg();

    int index_ = 0;
    Ref<View> placeholderHolder_;
    Ref<ImageAssetContainer> placeholder_, loadingCardBack_;
    Ref<Image> comingSoonImage_, grayBg_, countBackground_;
    Ref<XTextField> countLabel_;
    Ref<FlipImageAssetContainer> assetContainer_;
    Ref<AnimationContainer> loadingAnimation_, burnAnimation_;
    Ref<View> burnMask_;
};
