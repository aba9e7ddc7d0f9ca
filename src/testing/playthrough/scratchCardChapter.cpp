#include "game/features/cardBuy/MiniGamesSwitch.h"
#include "game/features/cardBuy/MiniGamesView.h"
#include "game/features/scratchCard/ScratchCardTitle.h"
#include "game/features/scratchCard/ScratchCardView.h"
#include "game/features/scratchCard/ScratchCardWindow.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "testing/playthrough/Chapter.h"

namespace {

using State = ScratchCardWindow::State;

// Random numbers that draw a loss and the top prize of the host's tables
constexpr double LOSS = 0.1, JACKPOT = 0.9995;

ScratchCardWindow* window()
{
    return DialogsManager::instance()->getDialogByClass<ScratchCardWindow>();
}

std::int64_t cash()
{
    return Player::current()->cashCount();
}

void rigNextCard(double outcome)
{
    randomSource = [outcome, first = true, seed = ParkMiller(777'777)]() mutable {
        return std::exchange(first, false) ? outcome : seed.next();
    };
}

void openWindow(Walkthrough& walk)
{
    auto* cards = findView<BuyCardsView>(walk.lobby());
    if (cards->state() != BuyCardsView::STATE_MINI_GAMES) {
        tap(findView<MiniGamesSwitch>(cards), {0, 0});
        walk.pass(1);
    }
    walk.takeScreenshot("chooser");
    tap(findView<MiniGamesView>(cards)->scratchButton());
    walk.pass(1.4);
}

void showKind(Walkthrough& walk, std::string_view cardType)
{
    if (window()->card()->kind().cardType == cardType)
        return;
    tap(window()->title()->swapButton());
    walk.pass(0.25);
    walk.takeScreenshot("flip");
    walk.pass(0.7);
    EXPECT_EQ(window()->card()->kind().cardType, cardType);
}

void touchFoil(Walkthrough& walk, TouchPhase phase, Point fraction)
{
    const View* body = window()->card()->body();
    touchStage(
        walk.stage, phase, body->localToGlobal({body->width() * fraction.x, body->height() * fraction.y}));
    walk.pass(0.06);
}

void startScratching(Walkthrough& walk)
{
    touchFoil(walk, TouchPhase::began, {0.1, 0.2});
    walk.pass(0.3);
    for (const Point point : {Point{0.12, 0.2}, {0.55, 0.12}, {0.12, 0.5}, {0.88, 0.18}, {0.45, 0.55}})
        touchFoil(walk, TouchPhase::moved, point);
}

void awaitEnd(Walkthrough& walk)
{
    EXPECT_TRUE(walk.passUntil([] { return window()->state() == State::STATE_FINISHED; }, 7));
    walk.pass(0.5);
}

void winBonusCardByHand(Walkthrough& walk)
{
    const std::int64_t before = cash();
    rigNextCard(JACKPOT);
    startScratching(walk);
    walk.takeScreenshot("scratching");
    for (const Point point : {Point{0.9, 0.5}, {0.9, 0.85}, {0.1, 0.85}})
        touchFoil(walk, TouchPhase::moved, point);
    touchFoil(walk, TouchPhase::ended, {0.1, 0.85});
    walk.pass(2);
    walk.takeScreenshot("win");
    EXPECT_EQ(cash(), before + 400);
    awaitEnd(walk);
}

void losePaidCard(Walkthrough& walk)
{
    showKind(walk, ScratchCardModel::X50_CARD_TYPE);
    walk.takeScreenshot("50x");
    const bool isFree = gameManager()->scratchCardModel()->hasBonusScratch(ScratchCardModel::X50_CARD_TYPE);
    const std::int64_t before = cash();
    rigNextCard(LOSS);
    tap(window()->card()->buyButton());
    walk.pass(0.6);
    walk.takeScreenshot("auto-scratch");
    awaitEnd(walk);
    walk.pass(0.75);
    walk.takeScreenshot("loss");
    EXPECT_EQ(cash(), before - (isFree ? 0 : 50));
}

// The countdown reveals and pays a half-scratched card, and the window then closes itself.
void scratchIntoTheRound(Walkthrough& walk)
{
    walk.buyCards(1);
    openWindow(walk);
    ASSERT_TRUE(window());
    showKind(walk, ScratchCardModel::X50_CARD_TYPE);
    rigNextCard(JACKPOT);
    startScratching(walk);
    touchFoil(walk, TouchPhase::ended, {0.45, 0.55});
    walk.takeScreenshot("clock");
    const std::int64_t before = cash();
    EXPECT_TRUE(walk.passUntil([&walk] { return walk.screen()->state() == GameScreen::STATE_IN_GAME; }, 400));
    walk.takeScreenshot("round-started");
    EXPECT_TRUE(walk.passUntil([] { return !window(); }, 6));
    EXPECT_EQ(cash(), before + 5000);
    walk.playRound();
    walk.leaveResults();
}

const Chapter scratchCardChapter{"scratchCard", 90, [](Walkthrough& walk) {
    if (walk.lobby()->state() == LobbyUI::STATE_LOBBY) {
        tap(findView<PlayButton>(walk.lobby()));
        walk.pass(3);
    }
    Player::current()->updateCashCount(100, "test"); // earlier chapters may have spent it all
    ASSERT_GT(gameManager()->scratchCardModel()->bonusScratchesLow(), 0); // the host's gift to a new player
    openWindow(walk);
    ASSERT_TRUE(window());
    showKind(walk, ScratchCardModel::X20_CARD_TYPE);
    walk.takeScreenshot("bonus");
    winBonusCardByHand(walk);
    losePaidCard(walk);
    tap(window()->closeButton());
    walk.pass(1);
    walk.closeStartDialogs();
    EXPECT_EQ(Player::current()->reservedCashCount(), 0);
    tap(findView<MiniGamesSwitch>(walk.lobby()), {0, 0});
    walk.pass(1);
    scratchIntoTheRound(walk);
    walk.afterRestart([] { EXPECT_TRUE(gameManager()->scratchCardModel()->wasShownForPlayer()); });
}};

}
