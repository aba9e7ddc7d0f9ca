#include "game/models/collections/Collection.h"

#include "game/Game.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/SoundAsset.h"
#include "game/assets/loading/LoadManager.h"
#include "game/core/Settings.h"

namespace {

/// Returns the first page that matches the predicate, or null.
CollectionPage* first(const std::vector<Ref<CollectionPage>>& pages, auto isTrue)
{
    const auto found =
        std::ranges::find_if(pages, [&](const Ref<CollectionPage>& page) { return isTrue(*page); });
    return found == pages.end() ? nullptr : found->get();
}

}

Collection::Collection(const protocol::CollectionDataMessage& record)
    : id_(record.collection_id())
    , name_(record.name())
    , ownBackgroundPath_(record.background_path())
    , backgroundPath_(Settings::instance()->getBackgroundReplacement(ownBackgroundPath_))
    , soundtrackPath_(record.soundtrack_path())
    , cardBackPath_(record.shirt_path())
{
    for (const auto& page : record.pages()) {
        pages_.push_back(make<CollectionPage>(page, std::int32_t(pages_.size()), this));
        pages_.back()->addEventListener(CollectionPage::CHANGE, {this, &Collection::sumEffects});
    }
    pages_.push_back(make<CollectionPage>(this));
}

Collection::~Collection() = default;

SoundAsset* Collection::soundtrackAsset()
{
    if (!soundtrackAsset_)
        soundtrackAsset_ = make<SoundAsset>(soundtrackPath_, SoundAsset::TYPE_SOUNDTRACK);
    return soundtrackAsset_;
}

ImageAsset* Collection::cardBack()
{
    if (!cardBack_)
        cardBack_ = LoadManager::instance()->getImageAssetByName(cardBackPath_);
    return cardBack_;
}

CollectionPage* Collection::getCurrentPage() const
{
    return first(pages_, [](const CollectionPage& page) {
        return !page.comingSoon() && !(page.completed() && page.completionMarked());
    });
}

CollectionPage* Collection::getRandomCompletedPage(double random) const
{
    std::vector<CollectionPage*> completed;
    for (const auto& page : pages_)
        if (page->completed())
            completed.push_back(page);
    return completed.empty() ? nullptr : completed[std::size_t(random * double(completed.size()))];
}

CollectionPage* Collection::getRecentlyCollectedPageForCollectionsScreen() const
{
    return first(pages_, [](const CollectionPage& page) { return page.needToShowInCollectionScreen(); });
}

void Collection::sumEffects()
{
    collectionEffects_.reset();
    for (const auto& page : pages_)
        if (const auto* effect = page->completed() ? page->getPermanentEffect() : nullptr)
            collectionEffects_.applyEffect(*effect);
    Game::dispatchEvent(Game::COLLECTION_EFFECTS_UPDATED);
}
