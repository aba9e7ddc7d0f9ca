// Plays whole rounds against the host.
#include "game/audio/SoundManager.h"
#include "game/features/cardBuy/buyCards.h"
#include "game/features/lobby/LobbyUI.h"
#include "game/features/results/PlayerLeaderboardItemRenderer.h"
#include "game/features/results/ResultsUI.h"
#include "game/features/round/GameScreen.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/round/card/GameCardCell.h"
#include "game/features/round/card/GameCardsViewNew.h"
#include "game/features/round/hud/GameUIPanel.h"
#include "game/features/round/hud/PowerupDisplay.h"
#include "game/models/LiveEventLeaderboardPosition.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/room/Room.h"
#include "game/models/tournament/TournamentData.h"
#include "game/ui/dialogs/InfoDialog.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/core/random.h"
#include "testing/HostedGame.h"
#include "testing/findView.h"
#include "testing/repeatUntil.h"
#include "testing/tap.h"

namespace {

class RoundTest : public HostedGame {
protected:
    explicit RoundTest(Edition edition = Edition::google)
    {
        randomSource = [seed = ParkMiller(5)]() mutable { return seed.next(); };
        skipBotRound(); // so that no bot wins first
        server->options.ballInterval = 1000;
        server->options.countdown = 3000;
        startGame(edition);
        SoundManager::instance()->setBackgroundMusicEnabled(
            false); // it would still be loading when the test ends
        signIn();
    }

    ~RoundTest() override
    {
        pass(2.1); // let the results of a just-finished round open
        randomSource = {};
    }

    GameScreen* screen() { return game->gameScreen(); }
    GameUI* ui() { return screen()->gameUI(); }
    const std::vector<Ref<GameCard>>& cards() { return ui()->gameCardsView()->cards(); }
    Player& player() { return *Player::current(); }
    std::vector<std::uint32_t>& called() { return Room::current()->numbers(); }

    void buy(std::uint32_t count)
    {
        ASSERT_EQ(buyCards(count), CardPurchase::bought);
        ASSERT_TRUE(passUntil([this] { return player().hasCards(); }, 1));
    }

    /// Buys cards and waits until the round's intro has finished.
    void play(std::uint32_t count)
    {
        buy(count);
        ASSERT_TRUE(passUntil([this] { return !cards().empty(); }, 90));
        pass(4);
    }

    bool roundIsOver() { return !player().isActivePlayer(); }

    void tap(const GameCardCell& cell, GameCard* card) { ::tap(card, cell.middle()); }
    void claim(GameCard* card) { ::tap(card->bingoButton(), {10, 10}); }

    bool isCalled(const GameCardCell& cell) { return std::ranges::count(called(), cell.number()); }

    /// Taps all called numbers and returns how many there were.
    std::uint32_t daubAll(GameCard* card)
    {
        std::uint32_t daubs = 0;
        for (const Ref<GameCardCell>& cell : card->cells())
            if (card->enabled() && !cell->marked() && isCalled(*cell)) {
                tap(*cell, card);
                ++daubs;
            }
        return daubs;
    }

    /// Plays perfectly, including the bottom row. Returns the number of daubs.
    std::uint32_t playOn(double seconds)
    {
        pass(seconds);
        std::uint32_t daubs = 0;
        for (const bool otherRow : {false, true}) {
            if (otherRow && cards().size() <= 2)
                break;
            for (const Ref<GameCard>& card : cards()) {
                if (!ui()->gameCardsView()->isCardInViewArea(card))
                    continue;
                daubs += daubAll(card);
                if (card->enabled() && !card->checkIsBingo().empty())
                    claim(card);
            }
            if (cards().size() > 2) {
                ui()->scrollCards();
                pass(0.4);
            }
        }
        return daubs;
    }

    /// Returns the card's cell that holds the power-up.
    GameCardCell* cellWith(std::string_view powerup, GameCard* card)
    {
        for (const Ref<GameCardCell>& cell : card->cells())
            if (cell->activePowerup() == powerup)
                return cell;
        return nullptr;
    }
};

TEST_F(RoundTest, isPlayedWithOneToFourCards)
{
    for (std::uint32_t count = 1; count <= 4; ++count) {
        SCOPED_TRACE(count);
        play(count);
        ASSERT_EQ(cards().size(), count);
        const std::uint32_t daubsBefore = player().daubsCount(), xp = player().xpCount();
        std::uint32_t daubs = 0, bingos = 0;
        repeatUntil([&] { return roundIsOver(); }, [&] {
            daubs += playOn(0.5);
            bingos = std::max(bingos, player().bingosInARound());
        });
        EXPECT_GE(bingos, std::min(count, 3U)) << "the host gives three";
        EXPECT_EQ(player().daubsCount(), daubsBefore + daubs);
        EXPECT_GT(player().xpCount(), xp) << "credited at the end of the round, before the results";
        EXPECT_FALSE(screen()->resultsUI());
        ASSERT_TRUE(passUntil([this] { return screen()->resultsUI(); }, 3));
        pass(0.2);
        EXPECT_EQ(account().player().xp_count(), player().xpCount());
        screen()->resultsUI()->setState(ResultsUI::STATE_TO_LOBBY);
        ASSERT_TRUE(passUntil([this] { return !screen()->resultsUI(); }, 3));
    }
}

TEST_F(RoundTest, leadsToResultsLeaderboardAndCardPurchase)
{
    play(1);
    repeatUntil([&] { return screen()->resultsUI(); }, [&] { playOn(0.5); });
    const auto press = [this](std::string_view text) {
        XButton* button = findWithText<XButton>(screen()->resultsUI(), text);
        ASSERT_TRUE(button) << text;
        button->dispatchEvent(View::TRIGGERED);
    };
    pass(6.5);
    EXPECT_TRUE(cards().empty()) << "the round is removed behind the results";
    press("NEXT");
    pass(2);
    const auto* plaque = findView<PlayerLeaderboardItemRenderer>(screen()->resultsUI());
    const auto rank = int(gameManager()->tournamentData()->currentLiveEventRank());
    EXPECT_EQ(plaque->dataAs<LiveEventLeaderboardPosition>()->rank(), rank) << "as the host says";
    press("SKIP");
    pass(0.5);
    press("NEXT");
    pass(1);
    EXPECT_FALSE(screen()->resultsUI());
    ASSERT_TRUE(screen()->lobbyUI());
    EXPECT_EQ(screen()->lobbyUI()->state(), LobbyUI::STATE_BUY_CARDS);
}

TEST_F(RoundTest, canBeJoinedWhileItRuns)
{
    server->options.lateJoin = 40;
    ASSERT_TRUE(passUntil([this] { return server->room().called().size() == 30; }, 90));
    const std::uint32_t daubs = player().daubsCount();
    play(4);
    EXPECT_GE(called().size(), 30U);
    for (const Ref<GameCard>& card : cards())
        for (std::size_t i = 0; i < 30; ++i)
            for (const Ref<GameCardCell>& cell : card->cells())
                EXPECT_TRUE(cell->number() != called()[i] || cell->daubed());
    EXPECT_EQ(player().daubsCount(), daubs);
    EXPECT_EQ(player().xpEarned(), 0U);
    playOn(1);
    repeatUntil([&] { return player().bingosInARound() || roundIsOver(); }, [&] { playOn(1); });
    EXPECT_GT(player().bingosInARound(), 0U) << "the host counts them too";
}

TEST_F(RoundTest, falseClaimsArePenalizedLocallyTwiceThenByServer)
{
    play(1);
    GameCard* card = cards()[0];
    for (const double seconds : {6.0, 11.0}) {
        claim(card);
        pass(seconds - 0.5);
        EXPECT_FALSE(card->enabled());
        EXPECT_TRUE(passUntil([card] { return card->enabled(); }, 3));
    }
    claim(card);
    EXPECT_FALSE(card->isUnderBadBingoTimeout());
    EXPECT_TRUE(passUntil([card] { return card->isCardFullyBlocked(); }, 1));
    pass(20);
    EXPECT_FALSE(card->enabled());
}

TEST_F(RoundTest, powerupsAreChargedFiredAndCollected)
{
    gameManager()->powerupModel()->addPowerup(Powerup::X2, 1, "test");
    const auto counts = gameManager()->powerupModel()->powerupCount();
    for (const auto& [name, count] : counts)
        if (name != Powerup::X2)
            gameManager()->powerupModel()->addPowerup(name, -count, "test");
    play(2);
    PowerupDisplay* meter = ui()->gameUIPanel()->powerupBar();
    // No bingo is claimed, so the cards stay in play until the power-up's number has been called.
    const auto daubOnly = [this] {
        pass(0.5);
        for (const Ref<GameCard>& card : cards())
            daubAll(card);
    };
    repeatUntil([&] { return meter->charge() >= PowerupDisplay::FULL_CHARGE_STEPS; }, daubOnly);
    EXPECT_EQ(meter->activePowerup(), Powerup::X2);
    const std::int32_t owned = gameManager()->powerupModel()->getPowerupCount(Powerup::X2);
    meter->usePowerup();
    EXPECT_EQ(gameManager()->powerupModel()->getPowerupCount(Powerup::X2), owned - 1);
    pass(1);
    for (const Ref<GameCard>& card : cards())
        ASSERT_TRUE(cellWith(Powerup::X2, card));
    repeatUntil([&] { return screen()->controller()->isAnyX2Active() || roundIsOver(); }, daubOnly);
    EXPECT_TRUE(screen()->controller()->isAnyX2Active());
}

TEST_F(RoundTest, instantBingoIsAcceptedByServer)
{
    play(2);
    ui()->addPowerupToCards(Powerup::INSTABINGO, "");
    pass(1);
    const auto won = [this] { return player().isInstantBingo(); };
    repeatUntil([&] { return won() || roundIsOver(); }, [&] {
        pass(0.5);
        for (const Ref<GameCard>& card : cards())
            if (GameCardCell* cell = cellWith(Powerup::INSTABINGO, card); isCalled(*cell) && !cell->marked())
                tap(*cell, card);
        pass(0.2);
    });
    EXPECT_TRUE(won());
    EXPECT_EQ(player().bingosInARound(), 1U);
}

TEST_F(RoundTest, calledBallIsSpoken)
{
    play(1);
    const std::size_t before = called().size();
    ASSERT_TRUE(passUntil([&] { return called().size() > before; }, 5));
    const std::uint32_t ball = called().back();
    const SoundInstance* spoken =
        shared<SoundLibrary>()->instance((ball < 10 ? "number0" : "number") + std::to_string(ball));
    ASSERT_TRUE(spoken);
    EXPECT_TRUE(passUntil([spoken] { return spoken->isPlaying(); }, 3)) << "a phrase may come first";
}

class CanvasRoundTest : public RoundTest {
protected:
    CanvasRoundTest() : RoundTest(Edition::canvas) { }
};

TEST_F(CanvasRoundTest, cardArtFitsCardAfterWindowResize)
{
    ASSERT_NO_FATAL_FAILURE(play(4));
    const auto expectArtFits = [this](double cardWidth) {
        EXPECT_EQ(cards()[0]->baseWidth(), cardWidth);
        EXPECT_NEAR(cards()[0]->background()->width(), cardWidth, 1);
    };
    for (const auto& [width, height, cardWidth] : {std::tuple{800, 700, 467}, {1280, 720, 535}}) {
        stage->setWindowSize(width, height);
        layoutPhase.run();
        expectArtFits(cardWidth); // the previous art, stretched
        pass(1);
        expectArtFits(cardWidth);
        EXPECT_NEAR(cards()[0]->background()->texture().width(), cardWidth, 1);
        for (const XButton* button : findViews<XButton>(ui()->gameUIPanel())) {
            EXPECT_LE(button->boundsIn(nullptr).right(), width);
            EXPECT_LE(button->boundsIn(nullptr).bottom(), height);
        }
    }
}

}
