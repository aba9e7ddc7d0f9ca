// A collection: several pages of cards that the player collects. Each tournament uses one collection as its theme.
#pragma once
#include "game/models/collections/CollectionEffects.h"
#include "game/models/collections/CollectionPage.h"

class ImageAsset;
class SoundAsset;

class Collection : public Object {
public:
    explicit Collection(const protocol::CollectionDataMessage& record);
    ~Collection() override;

    std::int32_t id() const { return id_; }
    const std::string& name() const { return name_; }
    // The paths of the collection's assets
    /// The background to use. The settings file can name another one than the collection's own.
    const std::string& backgroundPath() const { return backgroundPath_; }
    const std::string& ownBackgroundPath() const { return ownBackgroundPath_; }
    const std::string& soundtrackPath() const { return soundtrackPath_; }
    /// The music played while this is the tournament's collection.
    SoundAsset* soundtrackAsset();
    /// The cover of the collection's cards: the image on their reverse side.
    ImageAsset* cardBack();

    /// The last page is a coming-soon placeholder.
    const std::vector<Ref<CollectionPage>>& pages() const { return pages_; }
    /// The combined effects of all completed pages.
    const CollectionEffects& collectionEffects() const { return collectionEffects_; }

    /// Returns the first page that is incomplete or whose prizes the player has not claimed. Ignores the placeholder;
    /// returns null if the player has completed and claimed all other pages.
    CollectionPage* getCurrentPage() const;
    /// Returns null if no page is complete. `random` is in [0, 1).
    CollectionPage* getRandomCompletedPage(double random = randomDouble()) const;
    /// Returns the newly completed page that the collections screen should show first at the next visit, or null.
    CollectionPage* getRecentlyCollectedPageForCollectionsScreen() const;

private:
    void sumEffects();

    std::int32_t id_;
    std::string name_;
    std::string ownBackgroundPath_, backgroundPath_, soundtrackPath_, cardBackPath_;
    std::vector<Ref<CollectionPage>> pages_;
    CollectionEffects collectionEffects_;
    Ref<SoundAsset> soundtrackAsset_;
    Ref<ImageAsset> cardBack_;
};
