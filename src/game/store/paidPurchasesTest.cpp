#include "game/store/PaidPurchases.h"

#include "game/store/StoreData.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/dialogs/InfoDialog.h"
#include "runtime/storage/json.h"
#include "testing/HostedGame.h"

namespace {

class PaidPurchasesTest : public HostedGame {
protected:
    PaidPurchasesTest() : HostedGame(Content::light) { }

    static void pay(const std::string& itemId, const std::string& token)
    {
        Ref<StoreItemBase> item = gameManager()->storeData()->findItemByItemId(itemId);
        if (!item)
            item = make<CashStoreItem>(parseJson(R"({"itemId":")" + itemId + R"(","price":4.5})"));
        StoreEvent::Payment payment;
        payment.item = item;
        payment.purchaseToken = token;
        Game::dispatchEvent(StoreEvent::PURCHASE_COMPLETED, payment);
    }

    std::uint32_t cash() { return Player::current()->cashCount(); }

    static InfoDialog* told() { return DialogsManager::instance()->getDialogByClass<InfoDialog>(); }

    const std::string pack = "cash_1";

    std::uint32_t packCash()
    {
        return static_cast<CashStoreItem*>(gameManager()->storeData()->findItemByItemId(pack))->quantity();
    }
};

TEST_F(PaidPurchasesTest, areGrantedOnceWhateverHappensOnTheWay)
{
    signIn();
    const std::uint32_t before = cash(), once = packCash();
    pay(pack, "token 1");
    pay(pack, "token 1"); // some stores tell it twice
    pass(1);
    EXPECT_EQ(cash(), before + once);
    startGame();
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + once);

    // Paid while the connection was gone
    server->dropConnections();
    pass(0.2);
    pay(pack, "token 2");
    startGame();
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + 2 * once);

    // The connection goes between the server's word and the player's update.
    pay(pack, "token 3");
    Player::current()->addEventListener(
        Player::PURCHASE_REGISTERED, {game, [] { ServerConnection::current()->close(); }});
    pass(1);
    EXPECT_EQ(cash(), before + 3 * once);
    startGame();
    EXPECT_EQ(server->accounts.all().begin()->second.player().coins_count(), before + 2 * once);
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + 3 * once);
    startGame();
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + 3 * once);
}

TEST_F(PaidPurchasesTest, comeAgainWhenThePlayersUpdateIsLostOnItsWay)
{
    signIn();
    const std::uint32_t before = cash();
    Player::current()->addEventListener(Player::PURCHASE_REGISTERED, {game, [this] {
        timers.once(50, {game, [this] { server->dropConnections(); }}); // just when it is sent
    }});
    pay(pack, "token 1");
    pass(1);
    ASSERT_EQ(server->accounts.all().begin()->second.player().coins_count(), before);
    for (int i = 0; i < 2; ++i) {
        startGame();
        signIn();
        pass(1);
        EXPECT_EQ(cash(), before + packCash()) << "once";
    }
}

TEST_F(PaidPurchasesTest, tellThePlayerOnceWhenTheyAreRefused)
{
    signIn();
    const std::uint32_t before = cash();
    server->refuseNextPurchase();
    pay(pack, "token 1");
    ASSERT_TRUE(passUntil(told, 5));
    EXPECT_EQ(cash(), before);
    startGame();
    signIn();
    pass(5);
    EXPECT_FALSE(told());
}

TEST_F(PaidPurchasesTest, waitForACatalogueThatKnowsTheItem)
{
    signIn();
    const std::uint32_t before = cash();
    const std::uint32_t once = packCash();
    server->options.settings = R"({"cashItems": []})";
    game->loadGame();
    signIn();
    pay(pack, "token 1");
    EXPECT_TRUE(passUntil(told, 5));
    startGame();
    signIn();
    pass(5);
    EXPECT_FALSE(told()) << "he knows it";
    EXPECT_EQ(cash(), before);
    server->options.settings.clear();
    startGame();
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + once);
}

}
