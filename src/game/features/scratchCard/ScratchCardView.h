// The card in the scratch card window: logo, buy button, winnings plaque and play area. It looks different
// for each of the two kinds of scratch card.
#pragma once
#include "game/features/scratchCard/ScratchCardBody.h"
#include "game/features/scratchCard/WinningsPlaque.h"
#include "runtime/controls/Button.h"

/// The textures and colours of one kind of card.
struct ScratchCardKind {
    /// The player knows the two kinds as 50X and 20X. The left tab above the card selects 50X, the right one 20X.
    static const ScratchCardKind& ofTab(bool isLeft);

    const char* cardType; // as in ScratchCardModel, such as X20_CARD_TYPE
    const char *background, *logo, *foil, *rules; // texture names
    Color winLabelColor, plaqueColor;
    Color noMoneyColor; // of the popup for a player who can't pay
    bool isOnBack; // one kind is on the front of the card, the other on the back
};

/// The origin is the card's centre.
class ScratchCardView : public View {
public:
    // In design pixels
    static constexpr double CARD_WIDTH = 1152, CARD_HEIGHT = 546;

    explicit ScratchCardView(const ScratchCardKind& kind);

    /// Turns the card over to show the other kind. `onEdge` is called halfway through the flip, when the card
    /// is edge-on and has taken on the new look.
    void flipTo(const ScratchCardKind& kind, Callback<> onEdge);
    /// Shows "FREE" or the price of the kind on the buy button.
    void refreshBuyButton();

    const ScratchCardKind& kind() const { return *kind_; }
    /// The play area.
    ScratchCardBody* body() const { return body_; }
    WinningsPlaque* plaque() const { return plaque_; }
    Button* buyButton() const { return buyButton_; }

private:
    void showFace(const ScratchCardKind& kind);
    XTextField* addColumn(double middle, std::string caption, Ref<Control> control);

    const ScratchCardKind* kind_;
    Ref<View> content_ = make<View>(), buyLabel_ = make<View>();
    Ref<Image> background_, logo_;
    Ref<XTextField> winLabel_;
    Ref<Button> buyButton_;
    Ref<WinningsPlaque> plaque_;
    Ref<ScratchCardBody> body_;
    ClockId flip_ = 0;
};

/// Returns the cash icon with a price to its right, centred vertically on the origin.
Ref<View> scratchCardPriceTag(std::int32_t price);
