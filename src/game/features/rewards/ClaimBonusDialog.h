// Gives the player some cash, which is his when he presses the button. Nothing else closes the dialog.
#pragma once
#include "game/ui/dialogs/CatDialog.h"

class ClaimBonusDialog : public CatDialog {
public:
    /// For a link that he has followed. The server has granted it.
    static constexpr const char* TYPE_FREEBIE_CLAIM = "TYPE_FREEBIE_CLAIM";
    /// For playing with his friends of the social network.
    static constexpr const char* TYPE_FACEBOOK_BONUS = "TYPE_FACEBOOK_BONUS";

    ClaimBonusDialog(std::string_view type, protocol::ClaimOfferOkMessage claimOfferOkMessage,
        std::string freebiesOfferName = "");

protected:
    void initialize() override;
    void handler_bottomButton() override;

private:
    /// "coins"; other offers show and give nothing.
    bool offersCash() const;
    Ref<View> freebieContent() const;
    Ref<View> bonusContent() const;
    void claimFreebie();

    bool isFreebie_;
    protocol::ClaimOfferOkMessage claimOfferOkMessage_;
    std::string freebiesOfferName_;
    bool claimed_ = false;
};
