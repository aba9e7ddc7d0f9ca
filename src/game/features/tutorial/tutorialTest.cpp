// Plays a new player from sign-in through the five tutorial rounds to the first live round.
#include "game/audio/SoundManager.h"
#include "game/features/cardBuy/BuyCardsDeck.h"
#include "game/features/cardBuy/BuyCardsTitle.h"
#include "game/features/lobby/LobbyCollectionButton.h"
#include "game/features/lobby/LobbyUI.h"
#include "game/features/results/ResultsUI.h"
#include "game/features/rewards/ClaimBonusDialog.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/round/card/GameCardCell.h"
#include "game/features/round/card/GameCardsViewNew.h"
#include "game/features/round/hud/GameUIPanel.h"
#include "game/features/round/hud/PowerupDisplay.h"
#include "game/features/round/hud/WinnerPlate.h"
#include "game/features/round/hud/WinnersPane.h"
#include "game/features/tutorial/TutorialHand.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/room/Room.h"
#include "game/ui/DisposalUtils.h"
#include "game/ui/widgets/FadeQuad.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/core/random.h"
#include "testing/HostedGame.h"
#include "testing/findView.h"
#include "testing/repeatUntil.h"
#include "testing/tap.h"

namespace {

class TutorialTest : public HostedGame {
protected:
    explicit TutorialTest(const std::string& newPlayer = "games_count: 0", const std::string& settings = "")
        : HostedGame(Content::real, newPlayer)
    {
        randomSource = [seed = ParkMiller(5)]() mutable { return seed.next(); };
        server->options.settings = settings;
        startGame();
        SoundManager::instance()->setBackgroundMusicEnabled(
            false); // it would still be loading when the test ends
        signIn();
        pass(3);
        lobby()->setState(LobbyUI::STATE_BUY_CARDS);
        pass(3);
    }

    ~TutorialTest() override
    {
        pass(2.1); // let the results of a just-finished round open
        randomSource = {};
    }

    TutorialManager& tutorial() { return *gameManager()->tutorialManager(); }
    Player& player() { return *Player::current(); }
    GameScreen* screen() { return game->gameScreen(); }
    LobbyUI* lobby() { return screen()->lobbyUI(); }
    GameUI* ui() { return screen()->gameUI(); }
    const std::vector<Ref<GameCard>>& cards() { return ui()->gameCardsView()->cards(); }
    bool plays() { return screen()->state() == GameScreen::STATE_IN_GAME; }
    std::string timer() { return findView<BuyCardsTitle>(lobby())->timer(); }

    void buy(int cards = 1)
    {
        BuyCardButton* card = findView<BuyCardsDeck>(lobby())->card(cards);
        tap(card->parent(), {card->x(), card->y()});
    }

    void begin(int cards = 1)
    {
        buy(cards);
        ASSERT_TRUE(passUntil([this] { return plays(); }, 30));
        pass(1);
    }

    /// Daubs the numbers called so far.
    void daubAll()
    {
        for (const Ref<GameCard>& card : cards())
            for (const Ref<GameCardCell>& cell : card->cells())
                if (card->enabled() && !cell->marked()
                    && std::ranges::count(Room::current()->numbers(), cell->number()))
                    tap(card, cell->middle());
    }

    void claimAll()
    {
        for (const Ref<GameCard>& card : cards())
            if (card->enabled() && !card->checkIsBingo().empty())
                card->bingoButton()->dispatchEvent(View::TRIGGERED);
    }

    /// Plays until the round is won and returns the number of balls called.
    std::size_t win()
    {
        std::size_t balls = 0;
        repeatUntil([&] { return !plays() || !player().hasCards(); }, [&] {
            balls = std::max(balls, Room::current()->numbers().size());
            pass(0.5);
            daubAll();
            claimAll();
        });
        return balls;
    }

    void leaveResults()
    {
        ASSERT_TRUE(passUntil([this] { return screen()->resultsUI(); }, 3));
        pass(6.5);
        screen()->resultsUI()->setState(ResultsUI::STATE_TO_LOBBY);
        ASSERT_TRUE(passUntil([this] { return !screen()->resultsUI(); }, 3));
        pass(3);
        if (FadeQuad::quad()) { // the hint for the free chest, which ignores taps for a second
            pass(1);
            tap(screen(), {5, 5});
            pass(0.3);
        }
    }
};

TEST_F(TutorialTest, playsFiveLocalRoundsBeforeFirstLiveRound)
{
    const std::array lowestLevel{1U, 2U, 3U, 3U, 4U};
    for (std::uint32_t round = 1; round <= 5; ++round) {
        SCOPED_TRACE(round);
        EXPECT_FALSE(tutorial().allTutorialLevelsPassed());
        const std::uint32_t cash = player().cashCount();
        begin();
        EXPECT_LT(player().cashCount(), cash);
        EXPECT_FALSE(player().isActivePlayer()) << "the round is local";
        EXPECT_EQ(Room::current()->roundID(), "tutorial" + std::to_string(round));
        EXPECT_GE(win(), round == 1 ? 5U : 4U);
        EXPECT_EQ(player().gamesCount(), round);
        EXPECT_GE(player().level(), lowestLevel[round - 1]);
        EXPECT_EQ(gameManager()->chestsData()->emptySlotsCount(), std::max(0, 4 - int(round)));
        leaveResults();
        EXPECT_EQ(account().player().games_count(), round);
    }
    std::vector<std::int32_t> won;
    for (const Ref<ChestData>& chest : gameManager()->chestsData()->chests())
        won.push_back(chest->seed());
    EXPECT_EQ(won, (std::vector{3, 1, 2, 4})) << "from the middle outwards";

    EXPECT_TRUE(tutorial().allTutorialLevelsPassed());
    buy();
    ASSERT_TRUE(passUntil([this] { return player().isActivePlayer(); }, 200)) << "joins a live round";
    EXPECT_FALSE(Room::current()->roundID().starts_with("tutorial"));
}

TEST_F(TutorialTest, pointsAtWhatToTap)
{
    begin();
    const auto pointsAt = [this](View* view) {
        const std::vector<TutorialHand*> hands = findViews<TutorialHand>(ui()->topLayer());
        return hands.size() == 1 && view->parent() == ui()->topLayer();
    };
    PowerupDisplay* meter = ui()->gameUIPanel()->powerupBar();
    repeatUntil([&] { return meter->charge() >= PowerupDisplay::FULL_CHARGE_STEPS; }, [&] {
        pass(0.5);
        daubAll();
    });
    EXPECT_TRUE(pointsAt(meter));
    pass(2.1);
    stage->touch(0, TouchPhase::began, {300, 300});
    stage->touch(0, TouchPhase::ended, {300, 300});
    EXPECT_EQ(cards()[0]->card()->magicDaubs.size(), 1U) << "a tap anywhere fires it";
    EXPECT_FALSE(pointsAt(meter));

    XButton* bingo = cards()[0]->bingoButton();
    repeatUntil([&] { return !cards()[0]->checkIsBingo().empty(); }, [&] {
        pass(0.5);
        daubAll();
    });
    pass(2.9);
    EXPECT_FALSE(pointsAt(bingo)) << "the hint is delayed";
    pass(0.2);
    EXPECT_TRUE(pointsAt(bingo));
    const std::uint32_t score = player().liveEventScoreEarned();
    bingo->dispatchEvent(View::TRIGGERED);
    EXPECT_FALSE(pointsAt(bingo));
    EXPECT_EQ(player().liveEventScoreEarned(), score + 200);
}

TEST_F(TutorialTest, abandonedRoundIsRepeated)
{
    buy();
    ASSERT_TRUE(passUntil([this] { return timer() == "0:02"; }, 4));
    tutorial().handleBackFromMenu();
    player().refundAndClearCards();
    screen()->backToSplash();
    pass(10);
    EXPECT_FALSE(plays());
    lobby()->setState(LobbyUI::STATE_BUY_CARDS);
    pass(3);

    const std::uint32_t cash = player().cashCount();
    begin();
    pass(8);
    server->dropConnections();
    ASSERT_TRUE(passUntil(reconnectDialog, 10));
    pass(10);
    retry();
    pass(1);
    signIn();
    EXPECT_EQ(player().gamesCount(), 0U);
    EXPECT_EQ(player().cashCount(), cash) << "the card's price comes back";
    EXPECT_FALSE(player().hasCards());
    EXPECT_FALSE(tutorial().tutorialFirstLevelPassed());
}

TEST_F(TutorialTest, tournamentEndCancelsTheRoundThatABeginnerWaitsFor)
{
    begin();
    win();
    leaveResults();
    const std::uint32_t cash = player().cashCount();
    buy();
    ASSERT_TRUE(player().hasCards());
    server->endTournament();
    ASSERT_TRUE(passUntil(DialogsManager::activeDialog, 3)) << "the tournament's result";
    DialogsManager::closeAll();
    ASSERT_TRUE(passUntil([this] { return !player().hasCards(); }, 3));
    EXPECT_FALSE(passUntil([this] { return plays(); }, 40));
    EXPECT_EQ(player().gamesCount(), 1U);
    EXPECT_GE(player().cashCount(), cash);
}

TEST_F(TutorialTest, handKeepsTappingAfterItsScreenWasDestroyed)
{
    View* oldScreen = stage->addChild(make<View>());
    tutorial().showHand(oldScreen, 100, 100);
    DisposalUtils::destroy(oldScreen);
    View* newScreen = stage->addChild(make<View>());
    tutorial().showHand(newScreen, 100, 100);
    int taps = 0;
    findView<TutorialHand>(newScreen)->addEventListener(View::COMPLETE, {newScreen, [&taps] { ++taps; }});
    pass(10);
    EXPECT_GT(taps, 1);
    tutorial().hideHand();
}

class FirstStartTest : public TutorialTest {
protected:
    FirstStartTest()
        : TutorialTest("games_count: 0", R"({"firstStartTutorType": "FIRST_START_TUTOR_WIDTH_BLOCK"})")
    {
    }
};

TEST_F(FirstStartTest, blocksEverythingButThePathToTheFirstRound)
{
    const auto* deck = findView<BuyCardsDeck>(lobby());
    EXPECT_TRUE(tutorial().hasAlphaMask());
    EXPECT_EQ(findViews<TutorialHand>(screen()).size(), 1U);
    const auto touched = [this](const View* view) {
        const Rect box = view->boundsIn(nullptr);
        return view->contains(stage->hit({box.x + box.width / 2, box.y + box.height / 2}));
    };
    EXPECT_FALSE(touched(lobby()->collectionsButton()));
    EXPECT_TRUE(touched(deck->card(1)));
    buy();
    EXPECT_FALSE(touched(deck->card(1)));
    EXPECT_TRUE(findViews<TutorialHand>(screen()).empty());
    pass(1);
    EXPECT_TRUE(tutorial().hasAlphaMask()) << "it shows the countdown";
    ASSERT_TRUE(passUntil([this] { return plays(); }, 6));
    pass(0.5);
    EXPECT_FALSE(tutorial().hasAlphaMask());
    EXPECT_FALSE(screen()->touchable());
    pass(2.5);
    EXPECT_TRUE(screen()->touchable());
}

// The hint closes the other dialogs.
TEST_F(FirstStartTest, hintKeepsAGiftOpen)
{
    lobby()->setState(LobbyUI::STATE_LOBBY);
    pass(2);
    lobby()->setState(LobbyUI::STATE_BUY_CARDS);
    DialogsManager::addDialog(make<ClaimBonusDialog>(
        ClaimBonusDialog::TYPE_FREEBIE_CLAIM, protocol::ClaimOfferOkMessage(), "welcome"));
    pass(3);
    EXPECT_TRUE(DialogsManager::activeDialog());
}

TEST_F(FirstStartTest, hintKeepsTheMessageAboutALostConnection)
{
    lobby()->setState(LobbyUI::STATE_LOBBY);
    pass(2);
    lobby()->setState(LobbyUI::STATE_BUY_CARDS);
    pass(1.5);
    server->dropConnections();
    ASSERT_TRUE(passUntil([] { return reconnectDialog(); }, 0.4));
    pass(2);
    EXPECT_TRUE(reconnectDialog());
}

TEST_F(TutorialTest, idlePlayerLosesTheRound)
{
    const auto winners = [this] {
        return std::ranges::count_if(ui()->gameUIPanel()->winnersPane()->plates(),
            [](const Ref<WinnerPlate>& plate) { return plate->winnerData() != nullptr; });
    };
    player().setGamesCount(1);
    begin();
    const std::uint32_t bingosLeft = tutorial().tutorLevelBingosLeft();
    PowerupDisplay* meter = ui()->gameUIPanel()->powerupBar();
    repeatUntil([&] { return meter->charge() >= PowerupDisplay::FULL_CHARGE_STEPS; }, [&] {
        pass(0.5);
        daubAll();
    });
    EXPECT_EQ(meter->parent(), ui()->topLayer());
    ASSERT_TRUE(passUntil([] { return Room::current()->numbers().size() == 15; }, 80));
    EXPECT_EQ(winners(), 0);
    pass(2);
    EXPECT_EQ(winners(), 1);
    ASSERT_TRUE(passUntil([this] { return !player().hasCards(); }, 40));
    EXPECT_EQ(tutorial().winnersCount(), 8U) << "with balls 15 to 22";
    EXPECT_NE(meter->parent(), ui()->topLayer());
    EXPECT_FALSE(ui()->topLayer()->touchable()) << "the ignored hint is removed";
    pass(1.5);
    EXPECT_LT(tutorial().tutorLevelBingosLeft(), bingosLeft / 4);
    EXPECT_EQ(player().gamesCount(), 2U);
    EXPECT_EQ(gameManager()->chestsData()->emptySlotsCount(), 4);
    EXPECT_FALSE(tutorial().allTutorialLevelsPassed());
}

}
