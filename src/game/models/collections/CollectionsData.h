// All collections, and the cards of them that the player has.
#pragma once
#include "game/models/collections/Collection.h"

class CollectionsData : public Object {
public:
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);
    void deserializePlayerInventory(
        const google::protobuf::RepeatedPtrField<protocol::PlayerItemMessage>& items);
    /// Writes the cards that the player has, also those that this version of the game has no picture of.
    void fillPlayerMessage(protocol::PlayerMessage& message) const;

    const std::vector<Ref<Collection>>& collectionList() const { return collectionList_; }
    Collection* getCollectionByID(std::int32_t id) const;
    /// The tournament's, or none.
    Collection* getCurrentCollection() const;
    CollectionItem* getItemByID(std::int32_t id) const;
    /// The player has won a copy. Returns the card that he has now, or none for one that there is not.
    CollectionItem* grant(const CollectionItem* card);
    /// Of the first page that has one.
    CollectionItem* getRandomCollectionItem(int rarity) const;

    /// How likely a new card belongs to a page that is complete already; not-a-number when the server does not say.
    double completedPageProbabilty() const { return completedPageProbabilty_; }

    /// Won, and on their way into the lobby's button. Whoever shows one takes it out.
    std::vector<Ref<CollectionItem>>& collectionDropItems() { return collectionDropItems_; }
    /// New to the player, who has not looked at them yet.
    std::vector<Ref<CollectionItem>>& newCollectionItems() { return newCollectionItems_; }

    // Whether the prizes of a page have been claimed
    bool getCollectionPageMarked(std::uint32_t id) const;
    void setCollectionPageMarked(std::uint32_t id, bool marked);

private:
    std::vector<Ref<Collection>> collectionList_;
    std::map<std::int32_t, Ref<CollectionItem>> itemsByID_;
    std::vector<protocol::PlayerItemMessage> unknownItems_;
    double completedPageProbabilty_ = 0;
    std::vector<Ref<CollectionItem>> collectionDropItems_, newCollectionItems_;
};
