#include "game/audio/SoundManager.h"
#include "game/features/cardBuy/BuyCardsTitle.h"
#include "game/features/cardBuy/BuyCardsView.h"
#include "game/features/cardBuy/PlayButton.h"
#include "game/features/cardBuy/StakeButton.h"
#include "game/features/collections/CollectionPageRewardDialog.h"
#include "game/features/collections/CollectionsScreen.h"
#include "game/features/collections/dust/DustBar.h"
#include "game/features/collections/dust/DustBubbleContent.h"
#include "game/features/lobby/LobbyCollectionButton.h"
#include "game/features/lobby/LobbyUI.h"
#include "game/features/results/ResultsUI.h"
#include "game/features/rewards/CollectCommodityItems.h"
#include "game/features/rewards/ShowReservedDrops.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/room/Room.h"
#include "game/models/skinning/SkinningData.h"
#include "testing/HostedGame.h"
#include "testing/findView.h"
#include "testing/tap.h"

namespace {

class LobbyFlowTest : public HostedGame {
protected:
    LobbyFlowTest()
    {
        server->options.ballInterval = 50;
        server->options.countdown = 5000;
        startGame();
        // The music would still be loading when the test ends.
        SoundManager::instance()->setBackgroundMusicEnabled(false);
        signIn();
        pass(3);
    }

    GameScreen* screen() { return game->gameScreen(); }
    LobbyUI* lobby() { return screen()->lobbyUI(); }
    std::string title() { return findView<BuyCardsTitle>(lobby())->title(); }
    std::string timer() { return findView<BuyCardsTitle>(lobby())->timer(); }
    BuyCardButton* card(int number) { return findView<BuyCardsDeck>(lobby())->card(number); }

    XButton* next()
    {
        const auto buttons = findViews<XButton>(screen()->resultsUI());
        return *std::ranges::find(buttons, "NEXT", &XButton::text);
    }

    template <class T>
    void tapFirst()
    {
        tap(findView<T>(lobby()));
    }
};

TEST_F(LobbyFlowTest, playerBuysCardsPlaysAndReturnsToLobby)
{
    ASSERT_EQ(lobby()->state(), LobbyUI::STATE_LOBBY);
    tapFirst<PlayButton>();
    pass(2);
    ASSERT_EQ(lobby()->state(), LobbyUI::STATE_BUY_CARDS);
    tapFirst<StakeButton>();
    pass(1.5);
    ASSERT_TRUE(passUntil([this] { return server->room().running(); }, 20))
        << "a round starts without the player";
    const std::uint32_t cash = Player::current()->cashCount(), price = card(1)->getPrice();
    tap(card(1));
    EXPECT_EQ(Player::current()->cashCount(), cash - price);

    ASSERT_TRUE(passUntil([this] { return lobby()->state() == LobbyUI::STATE_WAIT_FOR_ROUND; }, 2));
    pass(0.2);
    EXPECT_EQ(title(), "ROUND STARTS IN:");
    ASSERT_TRUE(passUntil([this] { return timer() == "0:03"; }, 60)) << timer();
    pass(1);
    EXPECT_EQ(timer(), "0:02");

    ASSERT_TRUE(passUntil([this] { return screen()->state() == GameScreen::STATE_IN_GAME; }, 5));
    EXPECT_EQ(Player::current()->cards().size(), 1U);
    EXPECT_EQ(Room::current()->stakeData()->multiplier, 2);
    pass(1);
    EXPECT_FALSE(lobby());

    ASSERT_TRUE(passUntil([this] { return screen()->resultsUI(); }, 60));
    for (int i = 0; i < 2; ++i) { // dismiss the results, then the leaderboard
        pass(12);
        tap(next());
    }
    ASSERT_TRUE(passUntil([this] { return lobby(); }, 5));
    pass(3);
    EXPECT_EQ(lobby()->state(), LobbyUI::STATE_BUY_CARDS);
    tap(card(1));
    EXPECT_TRUE(card(1)->selected());
}

TEST_F(LobbyFlowTest, panelCountsBallsOnlyDuringTheRound)
{
    tapFirst<PlayButton>();
    for (const bool running : {true, false}) {
        ASSERT_TRUE(passUntil([&] { return server->room().running() == running; }, 20));
        pass(1);
        EXPECT_EQ(title(), running ? "ROUND IN PROGRESS: " : "CHOOSE THE NUMBER OF CARDS");
    }
}

TEST_F(LobbyFlowTest, rewardThatNoWindowShowsReachesTheBars)
{
    const auto window = make<View>();
    DialogsManager::addDialog(window, true);
    Player::current()->grantCash(5, "test");
    pass(7);
    EXPECT_EQ(Player::current()->reservedCashCount(), 5) << "the window may be about to show it";
    DialogsManager::closeAll();
    pass(7);
    EXPECT_EQ(Player::current()->reservedCashCount(), 0);
}

// The screen opens with a completed collection, so the new card of the other one stays new.
TEST_F(LobbyFlowTest, unseenCardStaysCountedWhileDustBuysAChest)
{
    CollectionsData* collections = gameManager()->collectionsData();
    const Collection* current = collections->getCurrentCollection();
    for (CollectionPage* page : current->pages()) {
        page->setCompletionMarked(true);
        page->markAll();
    }
    const auto& all = collections->collectionList();
    const auto other = std::ranges::find_if(all, [&](const Collection* each) { return each != current; });
    collections->grant((*other)->pages()[0]->items()[0]);
    lobby()->refreshCollectionsButtonNewCount();
    Player::current()->setDustCount(1000, "test");

    tapFirst<LobbyCollectionButton>();
    pass(2);
    auto* collectionsScreen = DialogsManager::instance()->getDialogByClass<CollectionsScreen>();
    tap(collectionsScreen->dustBar());
    pass(0.5);
    tap(findView<DustBubbleContent>(collectionsScreen)->exchangeButton());
    EXPECT_LT(Player::current()->dustCount(), 1000U);
    EXPECT_EQ(lobby()->collectionsButton()->newCount(), 1);
}

TEST_F(LobbyFlowTest, customizersDropInOnceAllDialogsHaveClosed)
{
    CollectionsData* collections = gameManager()->collectionsData();
    const auto& cards = collections->collectionDropItems();
    const auto& customizers = gameManager()->skinningData()->customizerDropItems();
    const auto win = [](CommodityType type) {
        make<CollectCommodityItems>(std::vector{CommodityItem::create(type, "", 2)}, "test")->execute();
        make<ShowReservedDrops>()->execute();
    };
    const auto pageDialog = [] {
        return DialogsManager::instance()->getDialogByClass<CollectionPageRewardDialog>();
    };
    const auto isMenuOpen = [this] { return screen()->hasSideMenu(); };

    collections->debugFillCurrentPage();
    win(CommodityType::CUSTOMIZER);
    ASSERT_TRUE(pageDialog());
    pass(3);
    EXPECT_EQ(customizers.size(), 2U);
    win(CommodityType::COLLECTION);
    EXPECT_TRUE(passUntil([&] { return cards.empty(); }, 3)) << "held up by the customizers";

    const Ref<View> next = make<View>();
    DialogsManager::addDialog(next);
    pageDialog()->close();
    pass(3);
    EXPECT_EQ(customizers.size(), 2U);
    EXPECT_FALSE(isMenuOpen());

    next->removeFromParent();
    EXPECT_TRUE(passUntil(isMenuOpen, 2));
    EXPECT_TRUE(passUntil([&] { return customizers.empty() && !isMenuOpen(); }, 3));

    DialogsManager::addDialog(next);
    win(CommodityType::CUSTOMIZER);
    next->removeFromParent();
    screen()->showSideMenu();
    EXPECT_TRUE(passUntil([&] { return customizers.empty(); }, 3));
    pass(2);
    EXPECT_TRUE(isMenuOpen()) << "the player has opened it";
}

TEST_F(LobbyFlowTest, leavingDuringPendingPurchaseChargesOnceAndWaitsForRound)
{
    // Begin with a new countdown that is longer than the test.
    server->options.countdown = 60000;
    ASSERT_TRUE(passUntil([this] { return server->room().running(); }, 20));
    ASSERT_TRUE(passUntil([this] { return !server->room().running(); }, 20));
    tapFirst<PlayButton>();
    pass(2);
    server->options.failure = host::Failure::LATE;
    tap(card(1));
    const std::uint32_t cash = Player::current()->cashCount();
    screen()->backToSplash();
    pass(1.3);
    tapFirst<PlayButton>();
    pass(1);
    tap(card(1));
    EXPECT_EQ(Player::current()->cashCount(), cash) << "not charged twice";
    screen()->backToSplash();
    ASSERT_TRUE(passUntil([this] { return lobby()->state() == LobbyUI::STATE_WAIT_FOR_ROUND; }, 10));
    pass(2);
    EXPECT_EQ(title(), "ROUND STARTS IN:");
    EXPECT_TRUE(card(1)->selected());
    EXPECT_EQ(card(2)->alpha(), 1) << "all four cards are shown in the row";
    EXPECT_EQ(findView<PlayButton>(lobby())->scaleY(), 0);
}

}
