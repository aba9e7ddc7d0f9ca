// The dialog of BASE, EVENT and SINGLE_SHOW offers (see OfferType): an image or a row of packs, with the price and a
// countdown.
#pragma once
#include "game/features/offers/OfferDialogBase.h"

class OfferAnimationView;
class OfferGetButton;
class OfferPackRenderer;
class OldPriceView;
class SaleBadgeView;

class OfferDialog : public OfferDialogBase {
public:
    /// If `offer` is null, the dialog shows OfferManager's current offer. `callStoreOnHide` opens the store if the
    /// player closes the dialog without buying.
    explicit OfferDialog(bool callStoreOnHide = false, OfferItem* offer = nullptr);
    ~OfferDialog() override;

protected:
    void onOfferUpdate() override;
    void onPackBought() override { close(); }
    void build() override;
    void resize() override;
    void tweenAppear() override;
    void tweenHide() override;
    double hideDuration() const override { return 0.75; }

private:
    /// Lengths of the row of packs, in design pixels: the gap between two packs, the y of the packs' upper edge, and
    /// the y of the separators between them.
    struct RowMetrics {
        double itemPacksGap, packsPaddingTop, packDelimetersTop;
    };

    bool isSoldAsWhole() const; // one price for all packs
    void addBackground();
    void onBackgroundLoadedLate();
    void addPacks();
    void addPrice();
    void refreshPacks();

    double rowWidth() const;
    double rowLeft() const;
    double rowBottom() const;
    void placeRow();
    void placePrice();
    void placeCountdown();

    double hiddenBackgroundY() const;
    void dropInBackground();
    void dropInRow();
    void popInPrice();
    void slideAway(View* view, double halfWidth, double delay);

    /// Buys the offer when the player taps the background image.
    void onBackgroundTouch(Event& event);
    void buy();

    RowMetrics row_{};
    Point rendererSize_; // the size of one pack's view
    std::vector<Ref<OfferPackRenderer>> packs_;
    std::vector<Ref<Image>> separators_;
    Ref<Image> background_;
    Ref<OfferAnimationView> animationContainer_;
    Ref<XTextField> priceLabel_;
    Ref<OldPriceView> oldPriceView_;
    Ref<OfferGetButton> buyButton_;
    Ref<SaleBadgeView> saleBadgeView_;
};
