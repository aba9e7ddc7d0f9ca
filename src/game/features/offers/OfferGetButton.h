// The big buy button of an offer that is sold as a whole.
#pragma once
#include "game/ui/widgets/XButton.h"

class OfferGetButton : public XButton {
public:
    OfferGetButton() : XButton(XButtonStyle::OfferBuyButton, "GET NOW!") { }

    /// Sends one flare across the button from left to right. Times are in seconds.
    void showFlareTween(double duration = 1, double delay = 0);
};
