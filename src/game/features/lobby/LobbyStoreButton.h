// Opens the store. A ribbon across its corner says that something in there is free, cheap or new.
#pragma once
#include "game/ui/widgets/XButton.h"

class LobbyStoreButton : public XButton {
public:
    static constexpr std::string_view BADGE_CORNER_SALE = "BADGE_CORNER_SALE";
    static constexpr std::string_view BADGE_CORNER_NEW = "BADGE_CORNER_NEW";
    static constexpr std::string_view BADGE_CORNER_FREE = "BADGE_CORNER_FREE";
    /// No ribbon of its own
    static constexpr std::string_view BADGE_BOTTOM_SALE = "BADGE_BOTTOM_SALE";

    LobbyStoreButton() : XButton(XButtonStyle::StoreButton, "STORE") { }

    /// Empty for none
    void setBadge(std::string_view type);

protected:
    void reposition() override;

private:
    std::string_view badgeType_;
    Ref<Image> badgeImage_;
};
