// The tile of one offer pack: its rewards and its sale badge, with a price button if the pack is sold on its own, and
// otherwise with a title.
#pragma once
#include "game/models/offers/OfferItemsPack.h"
#include "runtime/controls/Control.h"

class Button;
class Image;
class OfferRewardView;
class SaleBadgeView;
class XTextField;

/// The tile's origin is its centre. Times are in seconds.
class OfferPackRenderer : public Control {
public:
    /// Selects the background image, and with it the tile's size.
    enum class Background {
        BACKGROUND_SHORT_FAT = 1,
        BACKGROUND_SHORT_SLIM,
        BACKGROUND_TALL_SLIM,
        BACKGROUND_TALL_SPECIAL
    };

    // A tap on the price button dispatches both events if the player can afford the pack: EVENT_PURCHASE_STARTING
    // before the purchase starts, and EVENT_BUY_PACK right after. A real-money payment is not yet complete by then.
    // Both events propagate up to the dialog.
    static constexpr EventType<> EVENT_PURCHASE_STARTING{"offerPackPurchaseStarting"};
    static constexpr EventType<> EVENT_BUY_PACK{"EVENT_BUY_PACK"};

    OfferPackRenderer(OfferItemsPack* itemsPack, Background backgroundType, bool isPurchased = false);
    ~OfferPackRenderer() override;

    static Point sizeOf(Background backgroundType);
    /// Returns the background image, centred on its pivot.
    static Ref<Image> createBackground(Background backgroundType);
    /// Returns a line of text for the bottom of a tile, centred on its pivot.
    static Ref<XTextField> createLine(std::string text, int fontSize, Color color = WHITE);

    OfferItemsPack* itemsPack() const { return itemsPack_; }
    bool isPurchased() const { return isPurchased_; }
    void setIsPurchased(bool purchased);

    void tweenAppear(double delay);
    void tweenHide(double delay);
    /// Briefly nudges the rewards, badge and price button down. The caller animates the tile's own jump.
    void tweenJump();

    Rect bounds() const override { return {-ownWidth() / 2, -ownHeight() / 2, ownWidth(), ownHeight()}; }

protected:
    void initialize() override;
    void draw() override;

private:
    bool isShort() const;
    bool isMixed() const; // whether the rewards are of different types
    bool hasBigCash() const; // whether a reward is cash with a large image, see OfferRewardView::isBigCash()
    void addTitle();
    /// Places the rewards in the tile. A large cash image is in the centre if it is the only reward, and otherwise
    /// below the others. Call this with true. The function calls itself with false in the second case.
    void arrangeRewards(bool hasCenterImage);
    std::vector<OfferRewardView*> rewardsByHeight() const;

    void showPurchaseViews(bool animated);
    void addPriceButton();
    void showPurchased(bool animated);
    void onPriceButton();

    const Ref<OfferItemsPack> itemsPack_;
    const Background backgroundType_;
    bool isPurchased_;
    Ref<Image> background_, checkMark_;
    std::vector<Ref<OfferRewardView>> rewardViews_;
    Ref<SaleBadgeView> badge_;
    Ref<Button> priceButton_;
    Ref<XTextField> purchasedLine_;
};
