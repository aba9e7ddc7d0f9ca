// Controls the badge at the right edge of the lobby that advertises an offer and opens it.
#pragma once
#include "runtime/display/View.h"

class SaleBadgeView;

class LobbyOfferBadge : public Object {
public:
    /// The badge becomes a child of `lobby`.
    explicit LobbyOfferBadge(View* lobby);
    ~LobbyOfferBadge() override;

    /// Shows, updates or hides the badge. The badge advertises OfferManager's current offer or, if there is none, the
    /// active offer of type EVENT. The badge appears only on the lobby's start page, the one with the PLAY button.
    void update(bool isOnStartPage);
    /// Fits the badge to the stage and slides it to its place.
    void align();

private:
    double halfWidth() const;
    double hiddenX() const;
    void hide();
    void releaseOfferImage();

    Weak<View> lobby_;
    Ref<SaleBadgeView> badge_;
};
