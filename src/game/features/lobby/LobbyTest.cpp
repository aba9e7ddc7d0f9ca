#include "game/assets/AtlasAsset.h"
#include "game/features/cardBuy/BuyCardsTitle.h"
#include "game/features/cardBuy/BuyCardsView.h"
#include "game/features/cardBuy/PlayButton.h"
#include "game/features/cardBuy/StakeButton.h"
#include "game/features/chests/ChestsView.h"
#include "game/features/collections/CollectionPageRewardDialog.h"
#include "game/features/lobby/CashBonusProgress.h"
#include "game/features/lobby/InboxNotifyLetter.h"
#include "game/features/lobby/LobbyCollectionButton.h"
#include "game/features/lobby/LobbyItemDropsController.h"
#include "game/features/lobby/LobbyMenuButton.h"
#include "game/features/lobby/LobbyStoreButton.h"
#include "game/features/lobby/LobbyUI.h"
#include "game/features/rewards/AwardImageAssetContainer.h"
#include "game/features/round/GameScreen.h"
#include "game/features/social/InboxDialog.h"
#include "game/features/tutorial/TutorialHand.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/models/skinning/SkinningData.h"
#include "game/ui/DisposalUtils.h"
#include "game/ui/bars/XpBar.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/widgets/FadeQuad.h"
#include "runtime/core/time.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"
#include "testing/freshLog.h"
#include "testing/loadFromPack.h"
#include "testing/offlinePlayer.h"

namespace {

class LobbyTest : public GameViewTest {
protected:
    /// Opens the lobby for a player who already has `cards` cards for the next round.
    void open(std::uint32_t cards = 0)
    {
        signInOffline()->debugCreateCards(cards);
        screen = stage->addChild(make<GameScreen>());
        wait(3);
    }

    LobbyUI* lobby() { return screen->lobbyUI(); }

    HeldTime time;
    GameScreen* screen = nullptr;
};

TEST_F(LobbyTest, storeButtonReturnsAfterItsFadeInWasInterrupted)
{
    open();
    lobby()->setState(LobbyUI::STATE_TO_GAME);
    wait(2);
    screen->backToLobby();
    wait(0.2);
    lobby()->setState(LobbyUI::STATE_LOBBY);
    wait(2);
    lobby()->setState(LobbyUI::STATE_BUY_CARDS);
    wait(2);
    EXPECT_EQ(findView<LobbyStoreButton>(screen)->alpha(), 1);
}

TEST_F(LobbyTest, menuButtonLeavesWhenARoundStarts)
{
    open();
    for (const char* when : {"at rest", "still sliding in"}) {
        const View* button = findView<LobbyMenuButton>(screen);
        lobby()->setState(LobbyUI::STATE_TO_GAME);
        wait(0.6);
        EXPECT_LE(button->x() + button->width(), 0) << when;
        wait(1);
        screen->backToLobby();
        wait(0.45);
    }
}

TEST_F(LobbyTest, doubleTapOnPiledCardsBuysNothing)
{
    open();
    const BuyCardsDeck* deck = findView<BuyCardsDeck>(screen);
    const BuyCardButton* card = deck->card(1);
    const Point top = card->localToGlobal({card->pivotX(), 20});
    tap(top);
    wait(0.15);
    tap(top);
    wait(2);
    EXPECT_EQ(lobby()->state(), LobbyUI::STATE_BUY_CARDS);
    EXPECT_FALSE(deck->selectedCard());
    ::tap(card);
    EXPECT_EQ(deck->selectedCard(), card);
}

// The panel with the switches for the stake and the mini-games is invisible there.
TEST_F(LobbyTest, tapsOnTheLogoChangeNothing)
{
    loadFromPack({AtlasAsset::ScratchCardAtlas()});
    open();
    const StakeData* stake = Room::current()->stakeData();
    for (double y = 0; y < 230; y += 20)
        for (double x = 460; x < 820; x += 20)
            tap({x, y});
    wait(1);
    EXPECT_EQ(Room::current()->stakeData(), stake);
    EXPECT_EQ(lobby()->buyCardsView()->state(), BuyCardsView::STATE_LOBBY);
    ::tap(findView<PlayButton>(screen));
    wait(2);
    EXPECT_EQ(lobby()->state(), LobbyUI::STATE_BUY_CARDS);
    ::tap(findView<StakeButton>(screen));
    EXPECT_NE(Room::current()->stakeData(), stake);
}

TEST_F(LobbyTest, bothPilesOfCardsLeadToThePurchase)
{
    open();
    const double bonusY = findView<CashBonusProgress>(screen)->y();
    for (const int number : {1, 4}) { // the player's level doesn't allow four cards yet
        const BuyCardButton* card = findView<BuyCardsDeck>(screen)->card(number);
        tap(card->localToGlobal({card->pivotX(), 20}));
        wait(2);
        EXPECT_EQ(lobby()->state(), LobbyUI::STATE_BUY_CARDS) << number;
        lobby()->setState(LobbyUI::STATE_LOBBY);
        wait(2);
        EXPECT_EQ(findView<CashBonusProgress>(screen)->y(), bonusY)
            << "it leaves the screen during the purchase";
    }
}

TEST_F(LobbyTest, viewsDoNotOverlapWhileBuyingCards)
{
    for (const std::string device : {"phone", "tablet", "notch"}) {
        startWithStage(Edition::google, device);
        loadFromPack({AtlasAsset::CommonAtlas()});
        open();
        lobby()->setState(LobbyUI::STATE_BUY_CARDS);
        wait(3);
        const auto place = [](View* view) { return view->boundsIn(nullptr); };
        const Rect store = place(findView<LobbyStoreButton>(screen)),
                   first = place(findView<BuyCardButton>(screen)),
                   slot = place(findView<ChestSlotView>(screen)),
                   collections = place(lobby()->collectionsButton());
        EXPECT_GT(store.y, 0) << device;
        EXPECT_GT(first.y, store.bottom()) << device;
        EXPECT_GT(slot.y, first.bottom()) << device;
        EXPECT_LE(slot.bottom(), layoutHelper()->stageHeight()) << device;
        EXPECT_TRUE(slot.x > collections.right() || slot.bottom() < collections.y) << device;
    }
}

TEST_F(LobbyTest, playerWithCardsStartsInWaitingState)
{
    open(2);
    const BuyCardsDeck* deck = findView<BuyCardsDeck>(screen);
    EXPECT_EQ(deck->selectedCard(), deck->card(2));
    EXPECT_EQ(deck->card(1)->alpha(), 1);
    EXPECT_EQ(findView<BuyCardsTitle>(screen)->title(), "ROUND STARTS IN:");
    EXPECT_FALSE(findView<StakeButton>(screen)->enabled());
    EXPECT_EQ(lobby()->xpBar()->alpha(), 1);
}

TEST_F(LobbyTest, viewsFlyingInDuringResizeEndAtNewPositions)
{
    startWithStage(Edition::canvas);
    signInOffline();
    screen = stage->addChild(make<GameScreen>());
    wait(1);
    const auto placesIn = [this](double width, double height, double seconds) {
        layoutHelper()->initScreen(width, height);
        screen->resize();
        wait(seconds);
        std::vector<std::pair<double, double>> places;
        for (const Ref<View>& view : lobby()->children())
            places.emplace_back(view->x(), view->y());
        return places;
    };
    const auto arrived = placesIn(1900, 1000, 3);
    EXPECT_EQ(arrived, placesIn(1900, 1000, 0.1));
}

TEST_F(LobbyTest, chestsAndCardsDoNotStopHalfWayIfTheWindowIsResized)
{
    startWithStage(Edition::canvas);
    loadFromPack({AtlasAsset::CommonAtlas(), AtlasAsset::ScratchCardAtlas()});
    open();
    lobby()->setState(LobbyUI::STATE_BUY_CARDS);
    wait(0.3);
    layoutHelper()->initScreen(1600, 900);
    screen->resize();
    wait(3);
    BuyCardButton* card = findView<BuyCardsDeck>(screen)->card(4);
    EXPECT_GT(findView<ChestSlotView>(screen)->boundsIn(nullptr).y, card->boundsIn(nullptr).bottom());

    lobby()->buyCardsView()->setState(BuyCardsView::STATE_MINI_GAMES);
    wait(0.2);
    layoutHelper()->initScreen(960, 560);
    screen->resize();
    wait(1);
    EXPECT_EQ(card->alpha(), 0);
}

// "READY!" comes in after 0.7 seconds, and the lobby is removed soon after.
TEST_F(LobbyTest, nothingIsLeftInTheCornersWhenTheRoundBegins)
{
    struct Screen {
        Edition edition;
        const char* device;
        int width, height;
    };
    using enum Edition;
    for (const auto& [edition, device, width, height] :
        {Screen{google, "phone", 1920, 1080}, {google, "small", 800, 480}, {google, "notch", 2436, 1125},
            {google, "tablet", 2048, 1536}, {canvas, "phone", 1280, 720}, {canvas, "phone", 1920, 1080},
            {canvas, "phone", 2560, 1440}, {canvas, "phone", 2560, 1080}}) {
        startWithStage(edition, device);
        layoutHelper()->initScreen(width, height);
        loadFromPack({AtlasAsset::CommonAtlas(), MovieClipAsset::PackCommon()});
        open();
        lobby()->setState(LobbyUI::STATE_BUY_CARDS);
        wait(3);
        CollectionsData* collections = gameManager()->collectionsData();
        collections->collectionDropItems().emplace_back(collections->getItemByID(1));
        lobby()->lobbyItemDropsController()->showDrops(
            collections->collectionDropItems(), gameManager()->skinningData()->customizerDropItems());
        wait(0.85); // the card reaches the COLLECTIONS button while that leaves
        lobby()->refreshCollectionsButtonNewCount(1);
        lobby()->setState(LobbyUI::STATE_TO_GAME);
        wait(0.7);
        const Rect visible{0, 0, layoutHelper()->stageWidth(), layoutHelper()->stageHeight()};
        for (const Ref<View>& view : lobby()->children())
            if (view != lobby()->buyCardsView()) // it keeps its size, but folds up
                EXPECT_TRUE(view->boundsIn(nullptr).intersected(visible).empty())
                    << view->className() << ", " << device << ", " << width << " x " << height;
        for (const Image* part : findViews<Image>(lobby()->collectionsButton())) // its badge stands out
            EXPECT_TRUE(part->boundsIn(nullptr).intersected(visible).empty()) << device << ", " << width;
    }
}

TEST_F(LobbyTest, returningToLobbyReplacesTheLeavingInstance)
{
    open();
    EXPECT_EQ(lobby()->state(), LobbyUI::STATE_LOBBY);
    lobby()->setState(LobbyUI::STATE_TO_GAME);
    wait(0.4);
    screen->backToSplash();
    wait(3);
    ASSERT_TRUE(lobby());
    EXPECT_EQ(lobby()->state(), LobbyUI::STATE_LOBBY);
    EXPECT_TRUE(lobby()->buyCardsView()->visible());
    lobby()->setState(LobbyUI::STATE_TO_GAME);
    wait(1);
    EXPECT_FALSE(lobby());
}

TEST_F(LobbyTest, unclaimedPageIsRewardedOnceWhenTheLobbyIsBuilt)
{
    signInOffline();
    CollectionsData* collections = gameManager()->collectionsData();
    collections->debugFillCurrentPage();
    screen = stage->addChild(make<GameScreen>());
    wait(3);
    EXPECT_TRUE(collections->getCollectionPageMarked(1));

    collections->showRecentlyCollectedPageIfAny();
    DialogsManager::instance()->closeDialogByClass<CollectionPageRewardDialog>();
    wait(0.4);
    EXPECT_FALSE(DialogsManager::activeDialog());
}

TEST_F(LobbyTest, wonCardsDropOneByOneIncludingLateAdditions)
{
    open();
    CollectionsData* collections = gameManager()->collectionsData();
    const auto win = [&](int id) {
        CollectionItem* card = collections->getItemByID(id);
        collections->newCollectionItems().emplace_back(card);
        collections->collectionDropItems().emplace_back(card);
    };
    const auto show = [&] {
        lobby()->lobbyItemDropsController()->showDrops(
            collections->collectionDropItems(), gameManager()->skinningData()->customizerDropItems());
    };
    win(1);
    win(2);
    show();
    const auto count = [this] { return lobby()->collectionsButton()->newCount(); };
    for (const auto& [seconds, arrived] : {std::pair(1.1, 0), {0.1, 1}, {0.45, 1}, {0.1, 2}}) {
        wait(seconds);
        EXPECT_EQ(count(), arrived);
    }
    win(1);
    show();
    wait(0.3);
    show();
    wait(3);
    EXPECT_EQ(count(), 3);
    EXPECT_TRUE(collections->collectionDropItems().empty());
}

/// The player can win the cards and the daubers 1 to 8.
class LobbyDropsTest : public LobbyTest {
protected:
    LobbyDropsTest()
    {
        open();
        protocol::StaticDataMessage data;
        auto* page = data.add_collection_data()->add_pages();
        for (int id = 1; id <= 8; ++id) {
            page->add_items()->set_item_id(id);
            data.add_customdaubicons()->set_id(std::uint32_t(id));
        }
        collections->deserializeStaticData(data);
        skins->deserializeStaticData(data);
    }

    Ref<CollectionItem> grantCard(int id) { return collections->grant(collections->getItemByID(id)); }

    Ref<CustomizerItemBase> grantDauber(int id)
    {
        return skins->grant(skins->getCustomizerItemByTypeAndID(protocol::DAUB_ICON, id));
    }

    void win(const std::vector<int>& ids)
    {
        for (const int id : ids) {
            collections->collectionDropItems().push_back(grantCard(id));
            skins->customizerDropItems().push_back(grantDauber(id));
        }
        showDrops();
    }

    void showDrops()
    {
        lobby()->lobbyItemDropsController()->showDrops(
            collections->collectionDropItems(), skins->customizerDropItems());
    }

    int cardBadge() { return lobby()->collectionsButton()->newCount(); }
    int menuBadge() { return findView<LobbyMenuButton>(screen)->newCount(); }

    CollectionsData* collections = gameManager()->collectionsData();
    SkinningData* skins = gameManager()->skinningData();
};

TEST_F(LobbyDropsTest, badgesCountEachNewItemWhenItDropsIn)
{
    for (const int id : {1, 2, 3}) {
        grantCard(id);
        grantDauber(id);
    }
    std::erase(
        collections->newCollectionItems(), collections->getItemByID(1)); // the player has looked at them
    std::erase(skins->newCustomizerItems(), skins->getCustomizerItemByTypeAndID(protocol::DAUB_ICON, 1));
    lobby()->refreshCollectionsButtonNewCount();
    win({4, 1, 1, 2, 4, 5, 1});
    constexpr std::array counts{3, 3, 3, 3, 3, 4, 4};
    wait(0.6);
    EXPECT_EQ(cardBadge(), 2);
    grantCard(6); // in a chest that has not shown it yet
    for (const int count : counts) {
        wait(0.6);
        EXPECT_EQ(cardBadge(), count);
    }
    for (const int count : counts) {
        EXPECT_EQ(menuBadge(), count);
        wait(0.6);
    }
}

TEST_F(LobbyDropsTest, badgesLeaveOutTheDropsThatARoundHasInterrupted)
{
    win({1, 2, 3, 1});
    wait(1.2);
    lobby()->setState(LobbyUI::STATE_TO_GAME);
    wait(2);
    screen->backToLobby();
    wait(2);
    EXPECT_EQ(cardBadge(), 2) << "with the one that was in the air";
    EXPECT_EQ(menuBadge(), 0);
    showDrops();
    wait(1.8);
    EXPECT_EQ(cardBadge(), 3);
    EXPECT_EQ(menuBadge(), 1);
}

TEST_F(LobbyDropsTest, dropsStopWhenTheGameScreenIsReplaced)
{
    win({1, 2, 3, 4, 5, 6, 7, 8});
    wait(1);
    const std::size_t left = collections->collectionDropItems().size();
    screen->removeFromParent();
    screen->dispose();
    DisposalUtils::destroy(screen);
    animationClock.advance(1); // still in the same frame, so that nothing has been freed
    EXPECT_EQ(collections->collectionDropItems().size(), left);
}

TEST_F(LobbyTest, collectionsButtonHitByACardDuringAResizeEndsAtItsNewPlace)
{
    startWithStage(Edition::canvas);
    open();
    CollectionsData* collections = gameManager()->collectionsData();
    collections->collectionDropItems().emplace_back(collections->getItemByID(1));
    lobby()->lobbyItemDropsController()->showDrops(
        collections->collectionDropItems(), gameManager()->skinningData()->customizerDropItems());
    wait(1.2);
    layoutHelper()->initScreen(1600, 900);
    screen->resize();
    wait(3);
    EXPECT_EQ(lobby()->collectionsButton()->y(), lobby()->collectionsButtonY());
}

TEST_F(LobbyTest, droppingCardIsNotCutOffOnLargeWebPages)
{
    startWithStage(Edition::canvas);
    layoutHelper()->initScreen(2560, 1440);
    loadFromPack({AtlasAsset::CommonAtlas()});
    open();
    CollectionsData* collections = gameManager()->collectionsData();
    collections->collectionDropItems().emplace_back(collections->getItemByID(1));
    lobby()->lobbyItemDropsController()->showDrops(
        collections->collectionDropItems(), gameManager()->skinningData()->customizerDropItems());
    wait(0.8);
    const auto* card = findView<AwardImageAssetContainer>(lobby());
    ASSERT_TRUE(card);
    EXPECT_TRUE(card->parent()->mask()->boundsIn(lobby()).contains(card->boundsIn(lobby())));
}

TEST_F(LobbyTest, collectionsHintEndsWithATapOrWhenTheRoundNears)
{
    open();
    const std::function<void()> endings[] = {
        [this] { tap({5, 300}); },
        [this] { lobby()->setState(LobbyUI::STATE_WAIT_FOR_ROUND); },
        [this] { lobby()->setState(LobbyUI::STATE_TO_GAME); },
    };
    for (const auto& end : endings) {
        View* button = lobby()->collectionsButton();
        lobby()->tutorialStepShowHandOnCollectionButton();
        tap({5, 300}); // taps are ignored in the first second
        time.pass(1000);
        wait(1);
        EXPECT_EQ(button->parent(), screen);
        EXPECT_EQ(findViews<TutorialHand>(screen).size(), 1U);

        end();
        wait(0.3);
        EXPECT_EQ(button->parent(), lobby());
        EXPECT_FALSE(FadeQuad::quad());
        EXPECT_TRUE(findViews<TutorialHand>(screen).empty());
    }
}

TEST_F(LobbyTest, repeatedTapsOnLetterOpenInboxOnce)
{
    loadFromPack({MovieClipAsset::PackCommon()});
    const auto letter = make<InboxNotifyLetter>();
    stage->addChild(letter);
    letter->setPosition(100, 100);
    DialogsManager::setDialogsLayer(stage->addChild(make<View>()));
    for (int i = 0; i < 3; ++i) {
        tap({100, 100});
        wait(1.1);
    }
    int opened = 0;
    for (int i = 0; i < 2; ++i) {
        gameManager()->giftsModel()->deserializeUnacceptedGifts({});
        opened += DialogsManager::instance()->getDialogByClassInDialogList<InboxDialog>() != nullptr;
        DialogsManager::closeAll();
        wait(0.5);
    }
    EXPECT_EQ(opened, 1);
}

}
