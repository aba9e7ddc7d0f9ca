// How a server reaches this device while the game is not running.
#pragma once
#include "runtime/core/EventDispatcher.h"

/// A desktop gets an id and a token of its own, which stay the same, and no messages. All answers come later, between
/// frames.
class PushMessaging : public EventDispatcher {
public:
    static constexpr EventType<std::string> TOKEN_REFRESHED{"tokenRefresh"};
    static constexpr EventType<std::string> TOKEN_FAILED{"tokenFailed"};
    static constexpr EventType<std::string> MESSAGE{"pushMessage"};

    /// 0 when the services that carry the messages are there, 1 when they are missing, as on Amazon's devices.
    void checkAvailability(Callback<int> answer);
    /// What names this installation.
    void requestInstanceId(Callback<const std::string&> answer);
    void requestToken(Callback<const std::string&> answer);

private:
    void answerLater(const char* key, Callback<const std::string&> answer);
};
