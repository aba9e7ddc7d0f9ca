// A page of a collection. It is complete for good once the player has had all of its cards, and pays then.
#pragma once
#include "game/models/collections/CollectionItem.h"
#include "runtime/core/random.h"

class ImageAsset;

class CollectionPage : public EventDispatcher {
public:
    /// The page is complete now.
    static constexpr EventType<> CHANGE{"change"};

    /// A page that is still to come.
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

    /// Paid once, when the player claims it.
    const google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>& prizes() const
    {
        return record_.one_time_prizes();
    }
    /// Only the first has an effect.
    const google::protobuf::RepeatedPtrField<protocol::ModificatorMessage>& permanentPrizes() const
    {
        return record_.permanent_prizes();
    }

    /// Shown once the page is complete; none for a page that is still to come.
    ImageAsset* trophyImage();
    /// Of the trophy's page on the web, for those who share it; empty for none.
    const std::string& opengraphURL() const { return record_.opengraph_url(); }

    std::uint32_t getCashReward() const { return getReward(protocol::CASH); }
    std::uint32_t getPowerupReward() const { return getReward(protocol::POWERUP); }
    /// What it gives as long as its collection is the tournament's; none for some pages.
    const protocol::ModificatorMessage* getPermanentEffect() const;

    bool completed() const { return completed_; }
    /// The prizes have been claimed.
    bool completionMarked() const { return completionMarked_; }
    void setCompletionMarked(bool marked) { completionMarked_ = marked; }

    // What the player has not seen yet of a page that he has just completed
    bool needToShowTrophyWindow() const { return needToShowTrophyWindow_; }
    void setNeedToShowTrophyWindow(bool need) { needToShowTrophyWindow_ = need; }
    bool needToShowInCollectionScreen() const { return needToShowInCollectionScreen_; }
    void setNeedToShowInCollectionScreen(bool need) { needToShowInCollectionScreen_ = need; }

    /// Any of the page's cards of that rarity, or of all with -1; none when it has no such card.
    CollectionItem* getRandomCard(int rarity = -1, double random = chance()) const;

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
