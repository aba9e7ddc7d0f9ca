// The STORE button, which can carry a corner ribbon or the round sale badge of an offer.
#pragma once
#include "game/features/offers/SaleBadgeView.h"
#include "game/features/offers/storeButtonOffer.h"
#include "game/ui/widgets/XButton.h"

class LobbyStoreButton : public XButton {
public:
    // The corner ribbons, for setBadge(). In the names of this class, "badge" means the ribbon, and "sale badge" means
    // the round badge.
    static constexpr std::string_view BADGE_CORNER_SALE = "BADGE_CORNER_SALE";
    static constexpr std::string_view BADGE_CORNER_NEW = "BADGE_CORNER_NEW";
    static constexpr std::string_view BADGE_CORNER_FREE = "BADGE_CORNER_FREE";
    /// Unused: there is no image for it.
    static constexpr std::string_view BADGE_BOTTOM_SALE = "BADGE_BOTTOM_SALE";

    LobbyStoreButton() : XButton(XButtonStyle::StoreButton, "STORE") { }

    /// Shows either a ribbon or the sale badge of `offer`, or neither.
    void showMark(StoreButtonMark mark, OfferItem* offer);
    /// Shows a ribbon. An empty type removes it.
    void setBadge(std::string_view type);
    /// Shows the round sale badge. `badgeTypeTable` selects its colour by `percentValue`. SaleBadgeView explains the
    /// other arguments. An empty `type` removes the badge.
    void setRoundSaleBadge(std::optional<SaleBadgeView::Type> type, const ValueDataTable& badgeTypeTable = {},
        double percentValue = 0, const Texture& iconTexture = {}, Callback<> clickCallback = {});

protected:
    void reposition() override;

private:
    void startBadgeJumps();

    std::string_view badgeType_;
    Ref<Image> badgeImage_;
    Ref<SaleBadgeView> saleBadgeView_;
};
