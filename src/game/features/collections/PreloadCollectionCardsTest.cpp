#include "game/features/collections/PreloadCollectionCards.h"

#include "game/assets/ImageAsset.h"
#include "game/models/ModelTest.h"
#include "game/models/collections/Collection.h"

namespace {

using PreloadCollectionCardsTest = ModelTest;

TEST_F(PreloadCollectionCardsTest, startsLoadingAllImagesWithoutWaiting)
{
    const auto collection = make<Collection>(read<protocol::CollectionDataMessage>(R"(collection_id: 1
        pages { id: 1 items { item_id: 1 image_path: "fair/1.png" } items { item_id: 2 image_path: "fair/2.png" } })"));
    const auto screen = make<Object>();
    int finished = 0, failed = 0;
    const auto preload = [&](Collection* cards) {
        make<PreloadCollectionCards>(cards, screen)
            ->execute(always([&finished] { ++finished; }), always([&failed] { ++failed; }));
    };
    preload(nullptr);
    EXPECT_EQ(failed, 1);
    preload(collection);
    preload(collection);
    EXPECT_EQ(finished, 2);
    for (const Ref<CollectionItem>& card : collection->pages().front()->items()) {
        EXPECT_TRUE(card->image()->loading());
        EXPECT_EQ(card->image()->usageCount(), 1U);
    }
    // The last page is the coming-soon page, whose cards have no images.
    for (const Ref<CollectionItem>& card : collection->pages().back()->items())
        EXPECT_FALSE(card->image()) << "still loading";
}

}
