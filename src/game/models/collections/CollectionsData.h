// All collections, and which of their cards the player owns.
#pragma once
#include "game/models/collections/Collection.h"

class CollectionsData : public EventDispatcher {
public:
    /// Asks the lobby to open the reward dialog of this completed page.
    static constexpr EventType<Ref<CollectionPage>> PAGE_REWARD_DUE{"pageRewardDue"};

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    void deserializePlayerInventory(
        const google::protobuf::RepeatedPtrField<protocol::PlayerItemMessage>& items);
    /// Writes the owned cards, including those unknown to this version of the game.
    void fillPlayerMessage(protocol::PlayerMessage& message) const;

    const std::vector<Ref<Collection>>& collectionList() const { return collectionList_; }
    Collection* getCollectionByID(std::int32_t id) const;
    /// Returns the current tournament's collection, or null.
    Collection* getCurrentCollection() const;
    CollectionItem* getItemByID(std::int32_t id) const;
    /// Gives the player one copy of the card with the same id as `card`, which may be a separate object. Returns the
    /// object in this model, or null if the id is unknown.
    CollectionItem* grant(const CollectionItem* card);
    /// Searches the pages of all collections in order, and returns a random card of that rarity from the first page
    /// that has one. Returns null if no page has one. `random` is in [0, 1).
    CollectionItem* getRandomCollectionItem(int rarity, double random = randomDouble()) const;

    /// The probability that a new card comes from an already completed page. 0 until the static data has arrived. NaN
    /// if the static data contains no probability; this has the same effect as 1.
    double completedPageProbabilty() const { return completedPageProbabilty_; }

    /// The won cards that the lobby's drop animation has not shown yet, with one entry for each copy.
    std::vector<Ref<CollectionItem>>& collectionDropItems() { return collectionDropItems_; }
    /// Newly owned cards that the collections screen has not revealed yet.
    std::vector<Ref<CollectionItem>>& newCollectionItems() { return newCollectionItems_; }

    // Whether the player has claimed the prizes of a page, as stored in the client data
    bool getCollectionPageMarked(std::uint32_t id) const;
    void setCollectionPageMarked(std::uint32_t id, bool marked);

    /// Dispatches PAGE_REWARD_DUE for the first completed page whose reward dialog still has to be shown, if any.
    void showRecentlyCollectedPageIfAny();

    // Developer tools

    /// Gives the player all cards of one page: the first that is incomplete or whose prizes are not claimed yet.
    void debugFillCurrentPage();
    /// Adds one copy to each of the first `count` cards.
    void debugAddItems(std::size_t count);

private:
    std::vector<Ref<Collection>> collectionList_;
    std::map<std::int32_t, Ref<CollectionItem>> itemsByID_;
    std::vector<protocol::PlayerItemMessage> unknownItems_;
    double completedPageProbabilty_ = 0;
    std::vector<Ref<CollectionItem>> collectionDropItems_, newCollectionItems_;
};
