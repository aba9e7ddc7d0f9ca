// A local stand-in for the push messaging service.
#pragma once
#include "runtime/core/EventDispatcher.h"

/// It creates and stores an id for this installation and a push token, which is the address for messages to this
/// device. It never receives any messages. All callbacks run later, between frames.
class PushMessaging : public EventDispatcher {
public:
    // The service's events, which this class never dispatches. They carry the new token, an error text and the message.
    static constexpr EventType<std::string> TOKEN_REFRESHED{"tokenRefresh"};
    static constexpr EventType<std::string> TOKEN_FAILED{"tokenFailed"};
    static constexpr EventType<std::string> MESSAGE{"pushMessage"};

    /// The answer to a subscription to messages on a topic.
    struct TopicSubscription {
        std::string topic;
        bool success;
    };
    static constexpr EventType<TopicSubscription> TOPIC_SUBSCRIBED{"topicSubscribed"};

    /// Reports 0 if push services are available, or 1 in the Amazon edition, which has none.
    void checkAvailability(Callback<int> answer);
    /// Requests the id of this installation.
    void requestInstanceId(Callback<const std::string&> answer);
    /// Requests the push token.
    void requestToken(Callback<const std::string&> answer);

private:
    void answerLater(const char* key, Callback<const std::string&> answer);
};
