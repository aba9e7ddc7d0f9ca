#include "game/features/collections/PreloadCollectionCards.h"

#include "game/assets/ImageAsset.h"
#include "game/models/ModelTest.h"
#include "game/models/collections/Collection.h"

namespace {

using PreloadCollectionCardsTest = ModelTest;

TEST_F(PreloadCollectionCardsTest, loadsTwoImagesAtATimeWithoutWaiting)
{
    const auto collection = make<Collection>(read<protocol::CollectionDataMessage>(R"(collection_id: 1
        pages { id: 1 items { item_id: 1 image_path: "fair/1.png" } items { item_id: 2 image_path: "fair/2.png" }
                items { item_id: 3 image_path: "fair/3.png" } })"));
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
    pass(20);
    int loading = 0;
    for (const Ref<CollectionItem>& card : collection->pages().front()->items()) {
        loading += card->image()->loading();
        EXPECT_EQ(card->image()->usageCount(), 1U);
    }
    EXPECT_EQ(loading, 2) << "more would slow down the files that the player waits for";
    // The last page is the coming-soon page, whose cards have no images.
    for (const Ref<CollectionItem>& card : collection->pages().back()->items())
        EXPECT_FALSE(card->image()) << "still loading";
}

}
