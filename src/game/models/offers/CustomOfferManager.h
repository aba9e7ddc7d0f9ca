// Offers that the server defines for certain moments of play, such as when the player runs low on resources.
#pragma once
#include "game/store/items/ComboItem.h"
#include "runtime/storage/Value.h"

/// Times are whole seconds of server time.
class CustomOfferManager : public Object {
public:
    static constexpr std::string_view PROPERTY_LAST_HIDE = "lastHide";
    static constexpr std::string_view PROPERTY_LAST_PURCHASE = "lastPurchase";

    /// Returns the offer's product id in this platform's store.
    static const std::string& getCustomOfferId(const protocol::CustomOfferMessage& offer);

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// Chooses the pending offer if the player is short of cash or power-ups, and drops it otherwise.
    void triggerCriticalResourceValues();
    /// The pending offer, if any.
    const std::optional<protocol::CustomOfferMessage>& commitToShowOffer() const
    {
        return commitToShowOffer_;
    }

    /// Finds an enabled offer by its product id on any platform. Returns null if there is none.
    Ref<ComboItem> getOfferById(std::string_view id) const;
    // These start the offer's cooldown, after its dialog is closed or after it is bought.
    void handleCloseOfferDialog(const ComboItem& comboItem);
    void handlePurchase(const ComboItem& comboItem);

    /// The hide and purchase times of each offer, by product id.
    Value showedOffers() const;
    void saveToClientData(const std::string& offerId, std::string_view property, const Value& value);
    /// The time when a custom offer was last shown. The cooldown shared by all custom offers counts from it.
    std::int64_t lastShowTime() const;
    void setLastShowTime(std::int64_t time);

    /// Adds an enabled offer with random prices and contents.
    void debugCreateTestOffer(const std::string& trigger, const std::string& id, std::int64_t timeoutOnHide,
        std::int64_t timeoutOnPur);

private:
    std::optional<protocol::CustomOfferMessage> offerFor(std::string_view trigger) const;
    bool isAllowed(const protocol::CustomOfferMessage& offer) const;

    std::vector<protocol::CustomOfferMessage> offers_;
    std::int64_t offersGlobalTimeout_ = 10;
    std::optional<protocol::CustomOfferMessage> commitToShowOffer_;
};
