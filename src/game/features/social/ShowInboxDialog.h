// Opens the inbox, and finishes when it has closed.
#pragma once
#include "game/core/CommandBase.h"

class ShowInboxDialog : public CommandBase {
public:
    // The types say why the inbox should open.

    // These types always open the inbox. "On notify" means that the player has tapped the lobby's letter, which
    // announces gifts.
    static constexpr std::string_view TYPE_ON_BUTTON_PRESS = "typeOnButtonPress";
    static constexpr std::string_view TYPE_ON_NOTIFY = "TYPE_ON_NOTIFY";
    // These types open the inbox only if gifts are waiting and the social network is connected with the friends
    // permission.
    static constexpr std::string_view TYPE_ON_LOBBY_LOAD = "typeOnLobbyLoad";
    static constexpr std::string_view TYPE_ON_GIFTS_RECEIVED = "typeOnGiftsReceived";

    explicit ShowInboxDialog(std::string_view type) : type_(type) { }

protected:
    void startExecution() override;

private:
    std::string_view type_;
};
