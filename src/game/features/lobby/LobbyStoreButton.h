// The STORE button, which can carry a corner ribbon or the round sale badge of an offer.
#pragma once
#include "game/features/offers/SaleBadgeView.h"
#include "game/features/offers/storeButtonOffer.h"
#include "game/ui/widgets/XButton.h"

class LobbyStoreButton : public XButton {
public:
    static constexpr std::string_view BADGE_CORNER_SALE = "BADGE_CORNER_SALE";
    static constexpr std::string_view BADGE_CORNER_NEW = "BADGE_CORNER_NEW";
    static constexpr std::string_view BADGE_CORNER_FREE = "BADGE_CORNER_FREE";
    /// Has no ribbon image.
    static constexpr std::string_view BADGE_BOTTOM_SALE = "BADGE_BOTTOM_SALE";

    LobbyStoreButton() : XButton(XButtonStyle::StoreButton, "STORE") { }

    /// Shows a ribbon or the offer's sale badge, and removes the other.
    void showMark(StoreButtonMark mark, OfferItem* offer);
    /// An empty type removes the ribbon.
    void setBadge(std::string_view type);
    /// Passing std::nullopt as `type` removes the badge.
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
