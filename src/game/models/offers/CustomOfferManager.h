// Offers that the server makes at certain moments of the game, such as when the player runs short of everything.
#pragma once
#include "runtime/core/Object.h"

class CustomOfferManager : public Object {
public:
    static constexpr const char* LOW_RESOURCES = "LOW_RESOURCES";

    /// The offer's product in this platform's store.
    static const std::string& getCustomOfferId(const protocol::CustomOfferMessage& offer);

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// Looks whether the player is short of cash or power-ups now.
    void triggerCriticalResourceValues();

    /// To be shown next, or none.
    const std::optional<protocol::CustomOfferMessage>& commitToShowOffer() const
    {
        return commitToShowOffer_;
    }

private:
    std::optional<protocol::CustomOfferMessage> offerFor(std::string_view trigger) const;
    bool isAllowed(const protocol::CustomOfferMessage& offer) const;

    std::vector<protocol::CustomOfferMessage> offers_;
    std::int64_t offersGlobalTimeout_ = 10; // seconds between two offers
    std::optional<protocol::CustomOfferMessage> commitToShowOffer_;
};
