// A collection of cards, the theme of a tournament.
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
    // Content paths; the settings can replace the background
    const std::string& backgroundPath() const { return backgroundPath_; }
    const std::string& soundtrackPath() const { return soundtrackPath_; }
    const std::string& cardBackPath() const { return cardBackPath_; }
    /// Plays while it is the theme of the tournament.
    SoundAsset* soundtrackAsset();
    /// The picture on the back of its cards.
    ImageAsset* cardBack();

    /// The last one is still to come.
    const std::vector<Ref<CollectionPage>>& pages() const { return pages_; }
    /// Of the complete pages together.
    const CollectionEffects& collectionEffects() const { return collectionEffects_; }

    /// The first that is not complete or not yet claimed; none when there is nothing left to do.
    CollectionPage* getCurrentPage() const;
    CollectionPage* getRandomCompletedPage(double random = chance()) const;
    /// Completed, and not yet seen by the player on the collection's screen.
    CollectionPage* getRecentlyCollectedPageForCollectionsScreen() const;

private:
    void sumEffects();

    std::int32_t id_;
    std::string name_;
    std::string backgroundPath_, soundtrackPath_, cardBackPath_;
    std::vector<Ref<CollectionPage>> pages_;
    CollectionEffects collectionEffects_;
    Ref<SoundAsset> soundtrackAsset_;
    Ref<ImageAsset> cardBack_;
};
