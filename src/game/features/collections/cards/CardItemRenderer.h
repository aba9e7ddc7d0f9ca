// Base class of the card tiles in the grids of the collections and inventory screens.
#pragma once
#include "game/features/collections/cards/ICardRenderer.h"
#include "game/ui/widgets/FlipImageAssetContainer.h"
#include "runtime/core/Tween.h"

class AnimationContainer;
class XTextField;

/// A tile shows one card. If the player owns the card, the tile shows its image and the number of copies, and
/// dispatches TRIGGERED when it is tapped. Otherwise it shows the card's cover. Subclasses supply the card through the
/// virtual functions and call changeCard() in their setter.
class CardItemRenderer : public ICardRenderer {
public:
    /// Dispatched when a burn animation starts. Propagates up to the screen.
    static constexpr EventType<> EVENT_CARD_BURN{"EVENT_CARD_BURN"};
    /// Dispatched at the end of the animation that animateNew() starts.
    static constexpr EventType<> APPEAR_ANIMATION_COMPLETE{"appearAnimationComplete"};

    /// The size of a card image in design pixels.
    static constexpr int WIDTH = 217, HEIGHT = 259;
    /// The scale at which a tile shows the card image.
    static constexpr double CARD_SCALE = 0.85;
    /// The length of the animation that animateNew() starts, in seconds. Loading the image takes extra time.
    static constexpr double APPEAR_TIME = 1.1;

    CardItemRenderer();
    ~CardItemRenderer() override;

    /// The tile's slot on its page.
    int index() const override { return index_; }
    void setIndex(int index) { index_ = index; }

    /// Shows the cover and hides the card's image and the count.
    void showPlaceholder();
    /// Flips the cover over to reveal the card, after loading its image if necessary.
    void animateNew();

    Rect bounds() const override;

protected:
    /// Whether the tile has a card that the player owns.
    virtual bool hasItem() const = 0;
    /// The width of the badge behind the count, in design pixels.
    virtual double countBackgroundWidth() const = 0;
    virtual std::string countLabelText() const = 0;
    /// Returns the cover's image.
    virtual ImageAssetContainer::Source cardBackSource() const = 0;
    /// Returns the screen to add the burn animation to, so that it is drawn above the screen's dimming
    /// layer. If null, the animation is added to the tile.
    virtual View* burnAnimationContainer() const = 0;

    void initialize() override;
    void draw() override;
    void stageChanged(bool shown) override;

    /// Updates the views after the card or its count has changed.
    virtual void commitData();
    /// Plays the burn animation. `isLast` is true if no copy is left.
    virtual void showCardBurn(bool isLast);
    /// Called when the burn animation has finished. Despite the name, no daub is involved.
    virtual void handler_daubCardSplashAnimationComplete();

    /// Call this just before replacing the card. Drops the old card's pending image load and burn animation, and
    /// schedules a redraw.
    void changeCard();
    void setCountBackground(std::string_view textureName);
    /// Scales a view up from zero to `scaleStart`, and then to `scaleTarget`.
    static void makePopTween(View* target, double delay, double scaleStart = 1.2, double scaleTarget = 1);

private:
    /// Creates what the tile shows while the card's image loads: the cover and a loading animation.
    Ref<View> createLoadingView();
    void showFace(bool shown);
    void showOwnedCard();
    void showLoading(bool loading);
    void reloadImage(bool flip);
    void popCount(double delay);
    void onTap();
    void onImageLoaded();
    void startBurnAnimation();
    /// Keeps the burn animation, which may be a child of the screen, above this tile.
    void moveBurnAnimation();
    void removeBurnAnimation();
    /// Removes the grey area behind a burning card.
    void removeGrayBg();

    int index_ = 0;
    // Shown for a card that the player doesn't own: the cover, with a "coming soon" badge if the card doesn't exist yet
    Ref<View> placeholderHolder_;
    Ref<ImageAssetContainer> placeholder_; // the cover in placeholderHolder_
    Ref<ImageAssetContainer> loadingCardBack_; // the cover that an owned card shows while its image loads
    // The "coming soon" badge, the grey area behind a burning card, and the badge behind the count
    Ref<Image> comingSoonImage_, grayBg_, countBackground_;
    Ref<XTextField> countLabel_;
    Ref<FlipImageAssetContainer> assetContainer_;
    Ref<AnimationContainer> loadingAnimation_, burnAnimation_;
    Ref<View> burnMask_;
};
