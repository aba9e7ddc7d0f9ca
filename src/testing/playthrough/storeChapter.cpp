#include "game/features/store/StoreScreen.h"
#include "game/features/store/cash/CashStorePlaque.h"
#include "game/features/store/chests/ChestPanel.h"
#include "game/features/store/powerups/packTiles.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/ui/bars/CashBar.h"
#include "runtime/controls/ToggleButton.h"
#include "testing/paymentSheet.h"
#include "testing/playthrough/Chapter.h"

namespace {

StoreScreen* store()
{
    return DialogsManager::instance()->getDialogByClass<StoreScreen>();
}

void openTab(Walkthrough& walk, StoreMode mode)
{
    tap(findViews<ToggleButton>(store()).at(std::size_t(mode)));
    walk.pass(1.5);
    EXPECT_EQ(store()->mode(), mode);
}

void pay(Walkthrough& walk)
{
    walk.pass(0.4);
    if (walk.edition() != Edition::standalone) {
        ASSERT_TRUE(paymentSheet());
        walk.takeScreenshot("payment");
        paymentSheet()->answer(true);
    }
    walk.pass(1);
}

void buyCash(Walkthrough& walk)
{
    openTab(walk, StoreScreen::CASH_MODE);
    walk.takeScreenshot("cash");
    const std::uint32_t cash = Player::current()->cashCount();
    tap(findViews<CashStorePlaque>(store()).at(2));
    pay(walk);
    walk.takeScreenshot("cash-bought");
    EXPECT_EQ(Player::current()->cashCount(), cash + 2000);
}

void buyPowerups(Walkthrough& walk)
{
    openTab(walk, StoreScreen::POWERUPS_MODE);
    walk.takeScreenshot("powerups");
    const PowerupModel* model = gameManager()->powerupModel();
    const std::int32_t total = model->powerupsTotal();
    tap(findView<TubePowerupPack>(store()));
    tap(findView<BlisterPowerupPack>(store()));
    pay(walk);
    walk.takeScreenshot("powerups-bought");
    EXPECT_EQ(model->powerupsTotal(), total + 13 + 135);
    touchStage(walk.stage, TouchPhase::began, {160, 220});
    walk.pass(2);
    walk.takeScreenshot("powerups-hint");
    touchStage(walk.stage, TouchPhase::ended, {160, 220});
}

/// Takes the chest and taps through its prizes.
void takeChest(Walkthrough& walk, std::string_view screenshot)
{
    openTab(walk, StoreScreen::CHESTS_MODE);
    walk.takeScreenshot(screenshot);
    const std::uint32_t opened = Player::current()->chestsOpened();
    tap(findView<Button>(findView<ChestPanel>(store())));
    walk.pass(1);
    EXPECT_FALSE(store());
    EXPECT_EQ(Player::current()->chestsOpened(), opened + 1);
    walk.finishChest();
}

void openStore(Walkthrough& walk)
{
    walk.closeStartDialogs();
    tap(findView<CashBar>(walk.lobby()));
    walk.pass(1.5);
    ASSERT_TRUE(store());
}

const Chapter storeChapter{"store", 30, [](Walkthrough& walk) {
    ASSERT_NO_FATAL_FAILURE(openStore(walk));
    buyCash(walk);
    buyPowerups(walk);
    takeChest(walk, "chest-free");
    ASSERT_NO_FATAL_FAILURE(openStore(walk));
    takeChest(walk, "chest-priced");
    walk.afterRestart([spent = Player::current()->lifetimeValue()] {
        EXPECT_GE(Player::current()->lifetimeValue(), spent);
        EXPECT_TRUE(gameManager()->chestsData()->freeChestClaimed());
    });
}};

}
