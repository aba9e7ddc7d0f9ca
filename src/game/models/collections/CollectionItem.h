// A card of a collection, and how many copies of it the player owns.
#pragma once
#include "game/models/collections/ICardData.h"
#include "runtime/core/EventDispatcher.h"

class Collection;
class ImageAsset;

class CollectionItem : public EventDispatcher, public ICardData {
public:
    /// Dispatched when owned() changes.
    static constexpr EventType<> CHANGE{"change"};

    /// Creates a coming-soon placeholder.
    explicit CollectionItem(Collection* collection);
    CollectionItem(const protocol::CollectionItemDataMessage& record, Collection* collection);
    ~CollectionItem() override;

    int id() const override { return id_; }
    const std::string& name() const override { return name_; }
    /// A protocol::CardType: normal, magic or rare.
    int rarity() const override { return rarity_; }
    /// The sort order within the page.
    int index() const { return index_; }
    // The server sends these two values, but the game ignores them: all cards of a rarity are equally likely to drop,
    // and any spare copy can be burnt.
    double weight() const { return weight_; }
    int numberToExchange() const { return numberToExchange_; }
    /// The content path of the card's image.
    const std::string& imagePath() const { return imagePath_; }
    /// Returns null for a placeholder.
    ImageAsset* image();
    Collection* collection() const { return collection_; }

    bool owned() const { return owned_; }
    void setOwned(bool owned);
    /// The number of copies, including the first.
    int duplicates() const { return duplicates_; }
    void setDuplicates(int count) { duplicates_ = count; }

    // ICardData. A collection card has no customizer type and belongs to no customizer set, so type() and setID() (the
    // set's id) are -1.
    int type() const override { return -1; }
    int quantity() const override { return duplicates_; }
    void setQuantity(int quantity) override { duplicates_ = quantity; }
    double dustGain() const override;
    int setID() const override { return -1; }
    bool defaultItem() const override { return false; }
    bool comingSoon() const override { return comingSoon_; }
    void setComingSoon(bool comingSoon) override { comingSoon_ = comingSoon; }
    /// True when copies were burnt and the burn animation has not played yet.
    bool awaitBurn() const override { return awaitBurn_; }
    void setAwaitBurn(bool await) override { awaitBurn_ = await; }

private:
    Weak<Collection> collection_;
    int id_ = 0;
    std::string name_;
    int rarity_ = 0;
    int index_ = 0;
    double weight_ = 0;
    int numberToExchange_ = 0;
    std::string imagePath_;
    Ref<ImageAsset> image_;
    int duplicates_ = 0;
    bool owned_ = false;
    bool comingSoon_ = false;
    bool awaitBurn_ = false;
};
