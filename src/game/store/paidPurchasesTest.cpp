#include "game/store/PaidPurchases.h"

#include "game/dialogs/DialogsManager.h"
#include "game/dialogs/InfoDialog.h"
#include "testing/HostedGame.h"

namespace {

class PaidPurchasesTest : public HostedGame {
protected:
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
    restartGame();
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + once);

    // Paid while the connection was gone
    server->dropConnections();
    pass(0.2);
    pay(pack, "token 2");
    restartGame();
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + 2 * once);

    // The connection goes between the server's word and the player's update.
    pay(pack, "token 3");
    Player::current()->addEventListener(
        Player::PURCHASE_REGISTERED, {game, [] { ServerConnection::current()->close(); }});
    pass(1);
    EXPECT_EQ(cash(), before + 3 * once);
    restartGame();
    EXPECT_EQ(server->accounts.all().begin()->second.player().coins_count(), before + 2 * once);
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + 3 * once);
    restartGame();
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + 3 * once);
}

TEST_F(PaidPurchasesTest, tellThePlayerOnceWhenTheyAreRefused)
{
    signIn();
    const std::uint32_t before = cash();
    server->refuseNextPurchase();
    pay(pack, "token 1");
    pass(1);
    ASSERT_TRUE(told());
    EXPECT_EQ(cash(), before);
    restartGame();
    signIn();
    pass(1);
    EXPECT_FALSE(told());
}

TEST_F(PaidPurchasesTest, waitForACatalogueThatKnowsTheItem)
{
    signIn();
    const std::uint32_t before = cash();
    const auto forgetItems = [] { gameManager()->storeData()->deserializeSettingsData(parseJson("{}")); };
    const std::uint32_t once = packCash();
    forgetItems();
    pay(pack, "token 1");
    pass(1);
    EXPECT_TRUE(told());
    restartGame();
    forgetItems();
    signIn();
    pass(1);
    EXPECT_FALSE(told()) << "he knows it";
    EXPECT_EQ(cash(), before);
    restartGame();
    signIn();
    pass(1);
    EXPECT_EQ(cash(), before + once);
}

}
