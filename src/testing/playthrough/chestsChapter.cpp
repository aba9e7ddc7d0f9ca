#include "game/features/chests/ChestOpenDialog.h"
#include "game/features/chests/ChestTakeOutDialog.h"
#include "game/features/chests/ChestsView.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/powerups/PowerupModel.h"
#include "runtime/controls/Button.h"
#include "testing/playthrough/Chapter.h"

namespace {

using Look = ChestSlotView::Look;

template <class Dialog>
Dialog* shown()
{
    return DialogsManager::instance()->getDialogByClass<Dialog>();
}

/// Grants a silver and a super chest, and shows them dropping into the lobby.
void receiveChests(Walkthrough& walk)
{
    if (walk.lobby()->state() == LobbyUI::STATE_LOBBY) {
        tap(findView<PlayButton>(walk.lobby()));
        walk.pass(2);
    }
    gameManager()->chestsData()->debugCreateNewAwardChest(protocol::SILVER);
    gameManager()->chestsData()->debugCreateNewAwardChest(protocol::SUPER);
    walk.lobby()->chestsView()->takeOutNewAwardChests();
    walk.pass(0.55);
    walk.takeScreenshot("drop");
    walk.pass(1.5);
    walk.takeScreenshot("locked");
}

ChestSlotView* slotWith(Walkthrough& walk, int type)
{
    for (ChestSlotView* slot : walk.lobby()->chestsView()->slots())
        if (slot->data()->type() == type)
            return slot;
    throw std::runtime_error("No slot holds a chest of type " + std::to_string(type));
}

void pressPopupButton(Walkthrough& walk, ChestSlotView* slot, std::string_view screenshot)
{
    tap(slot);
    walk.pass(1.2);
    walk.takeScreenshot(screenshot);
    ASSERT_TRUE(shown<ChestOpenDialog>());
    tap(findView<Button>(shown<ChestOpenDialog>()));
    walk.pass(1.5);
}

void takeOutPrizes(Walkthrough& walk)
{
    ChestTakeOutDialog* dialog = shown<ChestTakeOutDialog>();
    ASSERT_TRUE(dialog);
    walk.takeScreenshot("waiting");
    const std::size_t count = dialog->chestData()->prizes().size();
    EXPECT_GT(count, 0U);
    for (std::size_t i = 0; i <= count; ++i) {
        tapStage(walk.stage, {5, 5});
        walk.pass(i == 0 && dialog->chestData()->isSuperTypeAssets() ? 3.6 : 1.5);
        if (i < 2 || i + 1 >= count)
            walk.takeScreenshot(i == count ? "all-prizes" : "prize");
    }
    tap(findView<XButton>(dialog));
    walk.pass(1.7);
    EXPECT_FALSE(shown<ChestTakeOutDialog>());
    walk.takeScreenshot("drops");
    EXPECT_TRUE(
        walk.passUntil([] { return gameManager()->powerupModel()->reservedPowerupsCount() == 0; }, 15));
    walk.pass(3);
    walk.closeStartDialogs();
}

const Chapter chestsChapter{"chests", 20, [](Walkthrough& walk) {
    receiveChests(walk);
    ChestSlotView* silver = slotWith(walk, protocol::SILVER);
    pressPopupButton(walk, silver, "popup-unlock");
    EXPECT_EQ(silver->look(), Look::unlocking);
    walk.takeScreenshot("unlocking");

    const std::int32_t opened = Player::current()->chestsOpened();
    pressPopupButton(walk, silver, "popup-rush");
    takeOutPrizes(walk);
    EXPECT_EQ(silver->look(), Look::empty);
    EXPECT_EQ(Player::current()->chestsOpened(), opened + 1);

    ChestSlotView* super = slotWith(walk, protocol::SUPER);
    pressPopupButton(walk, super, "popup-super");
    super->data()->setOpenTimestamp(super->data()->openTimestamp() - super->data()->openTimeout());
    walk.pass(1.5);
    walk.takeScreenshot("ready");
    tap(super);
    walk.pass(2);
    takeOutPrizes(walk);

    // This one is still unlocking at the restart.
    gameManager()->chestsData()->debugCreateNewAwardChest(protocol::SUPER);
    walk.lobby()->chestsView()->takeOutNewAwardChests();
    walk.pass(1.5);
    super = slotWith(walk, protocol::SUPER);
    tap(super);
    walk.pass(1);
    ASSERT_TRUE(shown<ChestOpenDialog>());
    tap(findView<Button>(shown<ChestOpenDialog>()));
    walk.pass(1);
    walk.afterRestart([saved = super->data()->clone(), opened] {
        const ChestData* slot = gameManager()->chestsData()->chests()[std::size_t(saved->index())];
        EXPECT_EQ(slot->type(), saved->type());
        EXPECT_EQ(slot->seed(), saved->seed());
        EXPECT_EQ(slot->openTimestamp(), saved->openTimestamp());
        EXPECT_GE(Player::current()->chestsOpened(), opened + 2);
    });
}};

}
