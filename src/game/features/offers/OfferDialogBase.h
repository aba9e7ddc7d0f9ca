// Base class of the full-screen offer dialogs: black backdrop, title, close button and countdown.
#pragma once
#include "game/features/offers/OfferCountdown.h"
#include "game/models/offers/OfferItem.h"
#include "game/ui/dialogs/IDialog.h"
#include "runtime/controls/Control.h"

class Button;
class Image;
class Quad;
class StarTitle;

/// The dialog is laid out in a fixed WIDTH x HEIGHT area, the design box, and reports that as its size. The
/// dialogs manager scales the box and centres it on the stage.
class OfferDialogBase : public Control, public IDialog {
public:
    static constexpr int WIDTH = 1280, HEIGHT = 720;

    /// Starts the hide animation. Further calls do nothing.
    void close() override;
    void setScale(double scale) override;
    /// Null until an offer has been assigned to the dialog.
    OfferItem* offer() const { return offer_; }

protected:
    enum class Phase { building, shown, hiding };

    OfferDialogBase(bool callStoreOnHide, const OfferCountdown::Format& countdownFormat);

    void initialize() override;
    void draw() override;

    /// Called once at the start, and whenever OfferManager's current offer may have changed.
    virtual void onOfferUpdate() = 0;
    /// Called when a pack's price button has bought the pack or, for real money, has started the payment.
    virtual void onPackBought() = 0;
    /// Creates the content, once the dialog has its offer.
    virtual void build() = 0;
    /// Arranges the content. Called before tweenAppear(), and again when the size of the stage has changed.
    virtual void resize() = 0;
    virtual void tweenAppear() = 0;
    /// Moves the content out; the base class moves the backdrop, the title and the close button.
    virtual void tweenHide() = 0;
    /// Returns the seconds from the start of tweenHide() until removeDialog() is called.
    virtual double hideDuration() const = 0;
    virtual void removeDialog();

    /// Assigns OfferManager's current offer to the dialog. Also starts the offer's show window (the period for which
    /// it is on sale), unless it is running already.
    void takeCurrentOffer();
    void addTitle();
    /// Adds nothing if the offer's `showTimer` is false or the offer never ends.
    void addCountdown();
    void removeCountdown();
    /// Adds an icon to stand between two tiles (the views of the packs). `name` is its texture in the offer atlas.
    Image* addSeparator(std::string_view name);
    void placeCloseButton(double y);

    // The margin between the design box and the stage's edge, on one side only, in the dialog's units
    double overWidth() const;
    double overHeight() const;
    /// The y at which a tile is out of sight above the stage.
    double hiddenTileY(double tileHeight) const;

    /// The title drops `overshoot` design pixels too far, and then springs back to its place.
    void dropInTitle(double delay, double overshoot);
    void fadeInCloseButton(double delay, double seconds);
    static void popInSeparator(View* separator, double delay);
    static void shrinkAway(View* view, double seconds, double delay = 0);
    void liftAway(View* tile, double tileHeight, double delay);

    Ref<OfferItem> offer_;
    bool callStoreOnHide_; // opens the store when the dialog closes, unless the player has bought something
    /// When the offer goes off sale, in seconds of server time. OfferManager::NEVER or more if it never ends.
    std::int64_t timeEnd_ = 0;
    Phase phase_ = Phase::building;
    double backdropHideDelay_ = 0.27; // from the start of the hide animation, in seconds
    Ref<Quad> fadeQuad_;
    Ref<View> rewardsContainer_; // holds the tiles and separators
    Ref<StarTitle> starTitle_;
    Ref<OfferCountdown> timerLabel_;

private:
    void placeBackdrop();
    double hiddenTitleY() const;
    void openStore();

    const OfferCountdown::Format countdownFormat_;
    Ref<Button> closeButton_;
    Point laidOutStageSize_; // the stage size at the last layout
};
