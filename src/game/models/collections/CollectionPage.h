// A page of a collection. It is completed once the player owns all of its cards, and never reverts.
#pragma once
#include "game/models/collections/CollectionItem.h"
#include "runtime/core/random.h"

class ImageAsset;

class CollectionPage : public EventDispatcher {
public:
    /// Dispatched once, when the page is completed.
    static constexpr EventType<> CHANGE{"change"};
    // The views dispatch these events on the page, to hide a new card's tile while the card is being revealed.
    static constexpr EventType<const ICardData*> HIDE_ITEM{"hideItem"};
    static constexpr EventType<const ICardData*> SHOW_ITEM{"showItem"};

    /// Creates the coming-soon placeholder page.
    explicit CollectionPage(Collection* collection);
    CollectionPage(
        const protocol::CollectionPageDataMessage& record, std::int32_t index, Collection* collection);
    ~CollectionPage() override;

    std::uint32_t id() const { return record_.id(); }
    const std::string& name() const { return record_.name(); }
    std::int32_t index() const { return index_; }
    Collection* collection() const { return collection_; }
    const std::vector<Ref<CollectionItem>>& items() const { return items_; }
    bool comingSoon() const { return comingSoon_; }

    /// Granted once, when the player claims the page.
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes() const
    {
        return record_.one_time_prizes();
    }
    /// The lasting bonuses for completing the page. Only the first one has an effect.
    const google::protobuf::RepeatedPtrField<protocol::ModificatorMessage>& permanentEffects() const
    {
        return record_.permanent_prizes();
    }

    /// Returns null for the placeholder page.
    ImageAsset* trophyImage();
    /// The link used when the trophy is shared; may be empty.
    const std::string& opengraphURL() const { return record_.opengraph_url(); }

    std::uint32_t getCashReward() const { return getReward(protocol::CASH); }
    std::uint32_t getPowerupReward() const { return getReward(protocol::POWERUP); }
    /// Returns the first of permanentEffects(), or null if there is none. The bonus applies only while the current
    /// tournament uses this collection.
    const protocol::ModificatorMessage* getPermanentEffect() const;

    bool completed() const { return completed_; }
    /// The prizes have been claimed.
    bool completionMarked() const { return completionMarked_; }
    void setCompletionMarked(bool marked) { completionMarked_ = marked; }

    // The next two flags are set when the page is completed. Until the player claims its prizes, they are set again at
    // each sign-in.
    /// Whether the reward dialog of the completed page still has to be shown.
    bool needToShowTrophyWindow() const { return needToShowTrophyWindow_; }
    void setNeedToShowTrophyWindow(bool need) { needToShowTrophyWindow_ = need; }
    /// Whether the next visit to the collections screen should begin with this page.
    bool needToShowInCollectionScreen() const { return needToShowInCollectionScreen_; }
    void setNeedToShowInCollectionScreen(bool need) { needToShowInCollectionScreen_ = need; }

    /// Returns a random card of that rarity (-1 for any), or null if the page has none. `random` is in [0, 1).
    CollectionItem* getRandomCard(int rarity = -1, double random = randomDouble()) const;

    /// Developer tool: makes every card of the page owned.
    void markAll();

private:
    void checkCompletion();
    std::uint32_t getReward(int type) const;

    protocol::CollectionPageDataMessage record_;
    std::int32_t index_ = 0;
    Weak<Collection> collection_;
    std::vector<Ref<CollectionItem>> items_;
    Ref<ImageAsset> trophyImage_;
    bool comingSoon_ = false;
    bool completed_ = false;
    bool completionMarked_ = false;
    bool needToShowTrophyWindow_ = false;
    bool needToShowInCollectionScreen_ = false;
};
