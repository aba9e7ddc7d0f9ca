#include "game/features/cardBuy/MiniGamesSwitch.h"
#include "game/features/cardBuy/MiniGamesView.h"
#include "game/features/chests/ChestPartsView.h"
#include "game/features/slots/SlotMachineView.h"
#include "game/features/slots/SlotsChestPile.h"
#include "game/features/slots/SlotsDialog.h"
#include "game/features/slots/SlotsPayoutsDialog.h"
#include "game/models/slots/SlotsModel.h"
#include "testing/playthrough/Chapter.h"

namespace {

SlotsDialog* dialog()
{
    return DialogsManager::instance()->getDialogByClass<SlotsDialog>();
}

SlotsControlPanel* panel()
{
    return dialog()->machine()->panel();
}

void openMachine(Walkthrough& walk)
{
    auto* cards = findView<BuyCardsView>(walk.lobby());
    if (cards->state() != BuyCardsView::STATE_MINI_GAMES) {
        tap(findView<MiniGamesSwitch>(cards), {0, 0});
        walk.pass(1);
    }
    walk.takeScreenshot("chooser");
    tap(findView<MiniGamesView>(cards)->slotButton());
    EXPECT_TRUE(walk.passUntil(dialog, 5));
    walk.pass(2);
}

void awaitReels(Walkthrough& walk)
{
    EXPECT_TRUE(walk.passUntil([] { return !dialog()->isSpinning(); }, 6));
}

void awaitEndOfRun(Walkthrough& walk)
{
    EXPECT_TRUE(walk.passUntil([] { return panel()->betButton()->enabled(); }, 200));
}

void playBonusSpins(Walkthrough& walk)
{
    walk.takeScreenshot("bonus");
    tap(panel()->spinButton());
    walk.pass(0.8);
    walk.takeScreenshot("spinning");
    awaitEndOfRun(walk);
}

// The tutor scripts the first eight paid spins: cash, dust, nothing, cash, free spins, a gold chest, nothing, cash.
void playTutorSpins(Walkthrough& walk)
{
    for (const std::string_view result : {"cash", "dust", "loss", "cash-again", "free-spins", "chest"}) {
        tap(panel()->spinButton());
        awaitReels(walk);
        walk.pass(result == "chest" ? 2.4 : 0.5);
        walk.takeScreenshot(result);
        if (result == "free-spins") {
            awaitEndOfRun(walk);
            EXPECT_TRUE(walk.passUntil(
                [] { return dialog()->machine()->indicator()->text().starts_with("TOTAL"); }, 15));
            walk.pass(1.5);
            walk.takeScreenshot("total");
        }
        if (result == "loss") {
            tap(panel()->betButton());
            walk.pass(1);
            walk.takeScreenshot("theme-change");
            walk.pass(1);
        }
    }
}

void openWonChest(Walkthrough& walk)
{
    const std::int32_t opened = Player::current()->chestsOpened();
    tap(findView<ChestPartsView>(findView<SlotsChestPile>(dialog())));
    walk.pass(3);
    walk.takeScreenshot("chest-opening");
    for (int taps = 0; taps < 60 && DialogsManager::activeDialog() != dialog(); ++taps) {
        tapStage(walk.stage, {walk.stage->stageWidth() / 2, 20});
        walk.pass(1);
    }
    EXPECT_EQ(DialogsManager::activeDialog(), dialog());
    EXPECT_GT(Player::current()->chestsOpened(), opened);
}

void showPayouts(Walkthrough& walk)
{
    tap(dialog()->machine()->infoButton());
    walk.pass(1.2);
    walk.takeScreenshot("payouts");
    tap(DialogsManager::instance()->getDialogByClass<SlotsPayoutsDialog>()->closeButton());
    walk.pass(0.6);
}

void speedSpin(Walkthrough& walk)
{
    for (int taps = 0; taps < 16; ++taps) {
        tap(panel()->spinButton());
        walk.pass(0.15);
    }
    walk.takeScreenshot("speed");
    awaitEndOfRun(walk);
}

// The machine stays open over the round until its reels have stopped.
void spinIntoTheRound(Walkthrough& walk)
{
    // Buys as a round begins, so that there is time to open the machine before the next one.
    EXPECT_TRUE(walk.passUntil([&walk] { return !walk.server->room().running(); }, 400));
    EXPECT_TRUE(walk.passUntil([&walk] { return walk.server->room().running(); }, 400));
    walk.pass(1);
    walk.buyCards(1);
    openMachine(walk);
    const Point button = panel()->spinButton()->localToGlobal({0, 0});
    touchStage(walk.stage, TouchPhase::began, button);
    walk.pass(0.6);
    walk.takeScreenshot("countdown");
    EXPECT_TRUE(walk.passUntil([&walk] { return walk.screen()->state() == GameScreen::STATE_IN_GAME; }, 400));
    walk.pass(1);
    walk.takeScreenshot("round-started");
    EXPECT_TRUE(dialog() && !dialog()->isHiding());
    touchStage(walk.stage, TouchPhase::ended, button);
    EXPECT_TRUE(walk.passUntil([] { return !dialog(); }, 60));
    gameManager()->slotsModel()->showDialog(); // as if the animations had loaded only now
    EXPECT_FALSE(dialog());
    walk.playRound();
    walk.leaveResults();
}

const Chapter slotsChapter{"slots", 80, [](Walkthrough& walk) {
    if (walk.lobby()->state() == LobbyUI::STATE_LOBBY) {
        tap(findView<PlayButton>(walk.lobby()));
        walk.pass(3);
    }
    Player::current()->updateCashCount(300, "test"); // earlier chapters may have spent it all
    openMachine(walk);
    ASSERT_TRUE(dialog());
    playBonusSpins(walk);
    playTutorSpins(walk);
    openWonChest(walk);
    showPayouts(walk);
    speedSpin(walk);
    tap(dialog()->closeButton());
    walk.pass(8); // the chest's cards drop in the lobby
    walk.closeStartDialogs();
    EXPECT_EQ(Player::current()->reservedCashCount(), 0);
    tap(findView<MiniGamesSwitch>(walk.lobby()), {0, 0});
    walk.pass(1);
    spinIntoTheRound(walk);
    walk.afterRestart([] {
        EXPECT_EQ(gameManager()->slotsModel()->storedBetIndex(), 1);
        EXPECT_EQ(gameManager()->slotsModel()->tutorSpinCount(), 8);
    });
}};

}
