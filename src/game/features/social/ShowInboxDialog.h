// Opens the inbox, and finishes when it has closed.
#pragma once
#include "game/core/CommandBase.h"

class ShowInboxDialog : public CommandBase {
public:
    // These always open the inbox.
    static constexpr std::string_view TYPE_ON_BUTTON_PRESS = "typeOnButtonPress";
    static constexpr std::string_view TYPE_ON_NOTIFY = "TYPE_ON_NOTIFY";
    // These open it only if gifts are waiting and the social network is connected with the friends
    // permission.
    static constexpr std::string_view TYPE_ON_LOBBY_LOAD = "typeOnLobbyLoad";
    static constexpr std::string_view TYPE_ON_GIFTS_RECEIVED = "typeOnGiftsReceived";

    explicit ShowInboxDialog(std::string_view type) : type_(type) { }

protected:
    void startExecution() override;

private:
    std::string_view type_;
};
