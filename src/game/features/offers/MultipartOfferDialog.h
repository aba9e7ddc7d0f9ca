// Base class of the dialogs for multipart offers. The player buys the packs of such an offer one by one, and gets a
// bonus of one or more chests for buying all of them.
#pragma once
#include "game/features/offers/OfferDialogBase.h"
#include "game/features/offers/OfferPackRenderer.h"

class OfferChestPackRenderer;

/// Shows OfferManager's current offer, and stays open while packs are bought.
class MultipartOfferDialog : public OfferDialogBase {
public:
    ~MultipartOfferDialog() override;

    /// After `delay` seconds, makes the packs hop one after another, starting with the rightmost.
    void tweenJumpPacks(double delay = 0);

protected:
    /// `callStoreOnHide` opens the store when the dialog closes, unless the player bought a pack while it was open.
    MultipartOfferDialog(bool callStoreOnHide, OfferPackRenderer::Background offerPackRendererBackgroundType);

    /// Whether OfferManager's current offer is of the type that this dialog shows.
    virtual bool checkIsCurrentOfferExists() const = 0;

    void onOfferUpdate() override;
    void onPackBought() override { }
    void build() override;
    void resize() override;
    void tweenAppear() override;
    void tweenHide() override;
    double hideDuration() const override { return 0.9; }
    void removeDialog() override;

private:
    void offerChanged(); // called once, when the dialog has got its offer
    bool allPacksBought() const;
    /// Returns the number on the button that takes a bonus chest: how many chests are left to take. For a bonus of a
    /// single chest, returns 0, and the button shows no number.
    int bonusRemainCount() const;
    void addBonus();
    void refreshPacks();
    void dropInTile(View* tile, double delay);
    void takeBonusChest();

    const OfferPackRenderer::Background offerPackRendererBackgroundType_;
    const Point rendererSize_;
    int awardChestType_ = 0, awardChestCount_ = 0;
    bool callShowReservedDropsOnClose_ = true; // whether closing brings the won rewards to the lobby's bars
    std::vector<Ref<OfferPackRenderer>> packs_;
    std::vector<Ref<Image>> separators_; // between the tiles
    Ref<OfferChestPackRenderer> bonusView_; // null if the offer has no bonus
};
