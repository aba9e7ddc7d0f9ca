// Custom offers: real-money offers that the server defines for certain moments of play, such as when the player runs
// low on cash. The offers of the settings file are in OfferManager.
#pragma once
#include "game/store/items/ComboItem.h"
#include "runtime/storage/Value.h"

/// Each custom offer names its trigger (see OfferTriggers). When the trigger occurs, the offer becomes the pending
/// offer, ready to be shown. The only trigger that the client supports is LOW_RESOURCES; offers with another trigger
/// never become pending. Times are whole seconds of server time.
class CustomOfferManager : public Object {
public:
    // Keys of an offer's record in showedOffers(): when its dialog was last closed, and when it was last bought
    static constexpr std::string_view PROPERTY_LAST_HIDE = "lastHide";
    static constexpr std::string_view PROPERTY_LAST_PURCHASE = "lastPurchase";

    /// Returns the offer's product id in this platform's store.
    static const std::string& getCustomOfferId(const protocol::CustomOfferMessage& offer);

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    /// Checks the trigger LOW_RESOURCES: selects the pending offer if the player is short of cash or power-ups, and
    /// clears it otherwise. Called whenever those amounts change.
    void triggerCriticalResourceValues();
    /// Returns the pending offer, if any.
    const std::optional<protocol::CustomOfferMessage>& commitToShowOffer() const
    {
        return commitToShowOffer_;
    }

    /// Finds an enabled offer by its product id on any platform and returns its store item. Returns null if there is
    /// none.
    Ref<ComboItem> getOfferById(std::string_view id) const;
    // Call these when the offer's dialog is closed and when the offer is bought. For some time after that, the offer
    // cannot become pending again.
    void handleCloseOfferDialog(const ComboItem& comboItem);
    void handlePurchase(const ComboItem& comboItem);

    /// When the dialog of each offer was last closed and when the offer was last bought, by product id.
    Value showedOffers() const;
    /// Stores one value of an offer's record in showedOffers(). `property` is one of the keys above.
    void saveToClientData(const std::string& offerId, std::string_view property, const Value& value);
    /// The time when any custom offer was last shown. For some time after that, none can become pending.
    std::int64_t lastShowTime() const;
    void setLastShowTime(std::int64_t time);

    /// Adds an enabled offer with random prices and contents. The timeouts are in seconds. The offer cannot
    /// become pending for `timeoutOnHide` after its dialog was closed, and for `timeoutOnPur` after it was bought.
    void debugCreateTestOffer(const std::string& trigger, const std::string& id, std::int64_t timeoutOnHide,
        std::int64_t timeoutOnPur);

private:
    std::optional<protocol::CustomOfferMessage> offerFor(std::string_view trigger) const;
    bool isAllowed(const protocol::CustomOfferMessage& offer) const;

    std::vector<protocol::CustomOfferMessage> offers_;
    std::int64_t offersGlobalTimeout_ = 10; // the minimum time between two custom offers
    std::optional<protocol::CustomOfferMessage> commitToShowOffer_;
};
