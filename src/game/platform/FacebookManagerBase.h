// The platform-independent part of the social network integration.
#pragma once
#include "game/platform/IFacebookManager.h"

class FacebookManagerBase : public Object, public IFacebookManager {
public:
    static constexpr const char* FRIENDS_PERMISSION = "user_friends";
    static constexpr const char* INVITATION_TITLE = "Invitation to Mirvo Bingo";

    void share(const std::string& opengraphURL, const std::string& message = {},
        const Callback<bool>& onDone = {}) override;
    void postTournamentPhoto(const Callback<>& callback, std::uint32_t place) override;
    std::string getAppID() override;
};
