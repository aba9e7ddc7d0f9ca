#include "game/features/lobby/LobbyStoreButton.h"
#include "game/features/offers/SaleBadgeView.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/offers/OfferManager.h"
#include "testing/offerTaps.h"
#include "testing/paymentSheet.h"
#include "testing/playthrough/Chapter.h"

namespace {

constexpr double ENTRANCE_TIME = 3.8;

OfferManager* offers()
{
    return gameManager()->offerManager();
}

void openFromLobbyBadge(Walkthrough& walk, const std::string& id)
{
    walk.closeStartDialogs();
    tap(findView<SaleBadgeView>(walk.lobby()), {0, 0});
    walk.pass(ENTRANCE_TIME);
    ASSERT_EQ(shownOfferId(), id);
}

void acceptRewards(Walkthrough& walk)
{
    walk.pass(0.3);
    if (Sheet* sheet = paymentSheet())
        sheet->answer(true);
    walk.pass(3);
    walk.takeScreenshot("rewards");
    EXPECT_TRUE(tapDialogButton("NEXT"));
    walk.pass(1.5);
}

void takeBonusChest(Walkthrough& walk, std::string_view buttonText)
{
    EXPECT_TRUE(tapDialogButton(buttonText));
    walk.finishChest();
}

void buyMultipack(Walkthrough& walk)
{
    const std::int32_t chestsOpened = Player::current()->chestsOpened();
    Player::current()->updateDustCount(100, "debug");
    ASSERT_NO_FATAL_FAILURE(openFromLobbyBadge(walk, "three_wishes"));
    walk.takeScreenshot("event-multipack");
    for (std::size_t pack = 0; pack < 3; ++pack) {
        tapOfferPack(pack);
        acceptRewards(walk);
        EXPECT_TRUE(offerPack(pack)->isPurchased());
    }
    walk.pass(1);
    walk.takeScreenshot("bonus-due");
    takeBonusChest(walk, "GET! (2)");
    ASSERT_NO_FATAL_FAILURE(openFromLobbyBadge(walk, "three_wishes"));
    takeBonusChest(walk, "GET! (1)");
    EXPECT_EQ(Player::current()->chestsOpened(), chestsOpened + 2);
}

void buyBaseOffers(Walkthrough& walk)
{
    ASSERT_NO_FATAL_FAILURE(openFromLobbyBadge(walk, "fair_bag"));
    walk.takeScreenshot("base");
    EXPECT_TRUE(tapDialogButton("GET NOW!"));
    acceptRewards(walk);
    walk.waitForDrops();
    ASSERT_NO_FATAL_FAILURE(openFromLobbyBadge(walk, "pick_one"));
    walk.takeScreenshot("base-alternatives");
    tapOfferClose();
    walk.pass(1);
}

// Opens the remaining offers, whether or not the player meets their conditions.
void showOtherOffers(Walkthrough& walk)
{
    for (const auto& [text, offer] : offers()->debugGetActiveOffers()) {
        if (!offer || offer->type == OfferType::BASE || offer->type == OfferType::EVENT_MULTIPACK)
            continue;
        offers()->setInitOffer("");
        offers()->showDialog(offer, true, false, true, true);
        walk.pass(ENTRANCE_TIME);
        ASSERT_EQ(shownOfferId(), offer->id);
        walk.takeScreenshot(offer->id);
        tapOfferClose();
        walk.pass(1);
        offers()->setDebugOffer(nullptr);
    }
    offers()->refresh();
}

void openFromStoreButton(Walkthrough& walk)
{
    gameManager()->chestsData()->setFreeChestClaimed(true); // otherwise its ribbon replaces the sale badge
    offers()->setDebugOffer(offers()->getOfferByStoreItemId("offer_night_market"));
    tap(findView<PlayButton>(walk.lobby()));
    walk.pass(3);
    walk.takeScreenshot("store-button-badge");
    auto* button = findView<LobbyStoreButton>(walk.lobby());
    EXPECT_EQ(findViews<SaleBadgeView>(button).size(), 1U);
    tap(button);
    walk.pass(ENTRANCE_TIME);
    EXPECT_EQ(shownOfferId(), "night_market");
    DialogsManager::closeAll();
    walk.pass(1);
    offers()->setDebugOffer(nullptr);
    offers()->refresh();
}

const Chapter offersChapter{"offers", 40, [](Walkthrough& walk) {
    if (walk.lobby()->state() != LobbyUI::STATE_LOBBY)
        walk.restart();
    walk.takeScreenshot("lobby-badge");
    ASSERT_NO_FATAL_FAILURE(buyMultipack(walk));
    ASSERT_NO_FATAL_FAILURE(buyBaseOffers(walk));
    ASSERT_NO_FATAL_FAILURE(showOtherOffers(walk));
    openFromStoreButton(walk);
    walk.afterRestart([] {
        EXPECT_TRUE(
            offers()->getFromClientData("three_wishes", OfferManager::PROPERTY_BONUS_RECEIVED).isSet());
        EXPECT_EQ(
            offers()->getFromClientData("fair_bag", OfferManager::PROPERTY_PURCHASE_COUNT).toInt32(), 1);
        EXPECT_NE(offers()->offerId(), "three_wishes");
    });
}};

}
