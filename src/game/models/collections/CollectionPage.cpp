#include "game/models/collections/CollectionPage.h"

#include "game/GameManager.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/loading/LoadManager.h"
#include "game/models/collections/Collection.h"
#include "game/models/collections/CollectionsData.h"

CollectionPage::CollectionPage(Collection* collection) : collection_(collection), comingSoon_(true)
{
    record_.set_id(std::uint32_t(-1));
    record_.set_name("Coming soon!");
    for (int i = 0; i < 8; ++i)
        items_.push_back(make<CollectionItem>(collection));
}

CollectionPage::CollectionPage(
    const protocol::CollectionPageDataMessage& record, std::int32_t index, Collection* collection)
    : record_(record)
    , index_(index)
    , collection_(collection)
    , completionMarked_(gameManager()->collectionsData()->getCollectionPageMarked(record.id()))
{
    for (const auto& card : record.items()) {
        items_.push_back(make<CollectionItem>(card, collection));
        items_.back()->addEventListener(CollectionItem::CHANGE, {this, &CollectionPage::checkCompletion});
    }
    record_.clear_items();
    std::ranges::stable_sort(items_, {}, [](const auto& card) { return card->index(); });
}

CollectionPage::~CollectionPage() = default;

ImageAsset* CollectionPage::trophyImage()
{
    if (!trophyImage_ && !record_.trophy().empty())
        trophyImage_ = LoadManager::instance()->getImageAssetByName(record_.trophy());
    return trophyImage_;
}

const protocol::ModificatorMessage* CollectionPage::getPermanentEffect() const
{
    return record_.permanent_prizes().empty() ? nullptr : &record_.permanent_prizes(0);
}

std::uint32_t CollectionPage::getReward(int type) const
{
    const auto found = std::ranges::find(prizes(), type, &protocol::CommodityItemMessage::type);
    return found == prizes().end() ? 0 : found->quantity();
}

void CollectionPage::markAll()
{
    for (const auto& card : items_) {
        card->setDuplicates(std::max(1, card->duplicates()));
        card->setOwned(true);
    }
}

void CollectionPage::checkCompletion()
{
    if (completed_ || !std::ranges::all_of(items_, [](const auto& card) { return card->owned(); }))
        return;
    completed_ = true;
    needToShowTrophyWindow_ = needToShowInCollectionScreen_ = !completionMarked_;
    dispatchEvent(CHANGE);
}

CollectionItem* CollectionPage::getRandomCard(int rarity, double random) const
{
    std::vector<CollectionItem*> candidates;
    for (const auto& card : items_)
        if (rarity == -1 || card->rarity() == rarity)
            candidates.push_back(card);
    return candidates.empty() ? nullptr : candidates[std::size_t(random * double(candidates.size()))];
}
