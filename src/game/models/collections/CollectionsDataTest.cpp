#include "game/models/collections/CollectionsData.h"

#include "game/Game.h"
#include "game/core/Settings.h"
#include "game/models/ModelTest.h"

namespace {

class CollectionsDataTest : public ModelTest {
protected:
    CollectionsDataTest()
    {
        collections_->setCollectionPageMarked(2, true);
        collections_->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
            collection_data { collection_id: 1
                pages { id: 1 items { item_id: 11 item_idx: 10 } items { item_id: 12 item_idx: 2 rarity: 2 }
                    items { item_id: 13 item_idx: 1 } permanent_prizes { type: 1 quantity: 5 }
                    one_time_prizes { type: 0 quantity: 70 } }
                pages { id: 2 items { item_id: 21 } permanent_prizes { type: 1 quantity: 10 } }
                pages { id: 3 }
            })"));
        Game::addEventListener(Game::COLLECTION_EFFECTS_UPDATED, {collections_, [this] { ++updates_; }});
    }

    CollectionsData* collections_ = gameManager()->collectionsData();
    int updates_ = 0;
};

TEST_F(CollectionsDataTest, lastCardCompletesThePage)
{
    Collection* collection = collections_->getCollectionByID(1);
    const auto& pages = collection->pages();
    ASSERT_EQ(pages.size(), 4U);
    EXPECT_EQ(pages[0]->getCashReward(), 70U);
    collections_->deserializePlayerInventory(read<protocol::PlayerMessage>(R"(
        items { item_id: 11 quantity: 1 owned: true } items { item_id: 12 quantity: 4 owned: true }
        items { item_id: 21 quantity: 1 owned: true })")
            .items());
    EXPECT_EQ(updates_, 1);
    EXPECT_FALSE(pages[1]->needToShowTrophyWindow()) << "its prizes have been claimed";
    EXPECT_FALSE(pages[2]->completed()) << "a page without cards";

    collections_->grant(collections_->getItemByID(12));
    EXPECT_EQ(updates_, 1);
    collections_->grant(collections_->getItemByID(13));
    EXPECT_EQ(updates_, 2);
    EXPECT_TRUE(pages[0]->needToShowTrophyWindow());
    EXPECT_EQ(collection->collectionEffects().scoreMod(), 1.15);
    ASSERT_EQ(collections_->newCollectionItems().size(), 1U);
    EXPECT_EQ(collections_->getItemByID(12)->quantity(), 5);

    EXPECT_EQ(collection->getCurrentPage(), pages[0]) << "not claimed yet";
    pages[0]->setCompletionMarked(true);
    EXPECT_EQ(collection->getCurrentPage(), pages[2]);
}

TEST_F(CollectionsDataTest, cardsAreSortedByNumericIndex)
{
    const auto& page = collections_->collectionList()[0]->pages()[0];
    std::string order;
    for (const auto& card : page->items())
        order += std::to_string(card->id()) + " ";
    EXPECT_EQ(order, "13 12 11 ");
    EXPECT_EQ(page->getRandomCard(protocol::MAGIC, 0.9)->id(), 12);
    EXPECT_EQ(page->getRandomCard(-1, 0.99)->id(), 11);
    EXPECT_EQ(page->getRandomCard(protocol::RARE, 0), nullptr);
}

TEST_F(CollectionsDataTest, placeholdersAreNeverDrawn)
{
    EXPECT_TRUE(collections_->getRandomCollectionItem(-1));
    collections_->deserializeStaticData(
        read<protocol::StaticDataMessage>("collection_data { collection_id: 1 }"));
    EXPECT_FALSE(collections_->getRandomCollectionItem(-1));
}

TEST_F(CollectionsDataTest, cardSharedByCollectionsIsSavedWhenWonFromEither)
{
    collections_->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
        collection_data { collection_id: 1 pages { id: 1 items { item_id: 5 } } }
        collection_data { collection_id: 2 pages { id: 2 items { item_id: 5 } } })"));
    for (const auto& collection : collections_->collectionList())
        collections_->grant(collection->pages()[0]->items()[0]);
    protocol::PlayerMessage record;
    collections_->fillPlayerMessage(record);
    ASSERT_EQ(record.items_size(), 1);
    EXPECT_EQ(record.items(0).quantity(), 2U);
}

TEST_F(CollectionsDataTest, settingsCanReplaceABackground)
{
    Settings::instance()->parseFromJSON(
        R"({"clientSettings": {"enabled": true, "eventBackgroundReplacementTable": {"fair": "winter"}}})");
    collections_->deserializeStaticData(
        read<protocol::StaticDataMessage>("collection_data { collection_id: 1 background_path: 'fair' }"));
    EXPECT_EQ(collections_->collectionList()[0]->backgroundPath(), "winter");
}

}
