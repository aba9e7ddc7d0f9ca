// Plays the game by taps, as a player would: from the first frame through a round and back to the lobby.
// It calls takeScreenshot() on the way, which does nothing unless a subclass overrides it.
#pragma once
#include "game/audio/SoundManager.h"
#include "game/features/cardBuy/BuyCardButton.h"
#include "game/features/cardBuy/BuyCardsView.h"
#include "game/features/cardBuy/PlayButton.h"
#include "game/features/lobby/LobbyUI.h"
#include "game/features/results/ResultsUI.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/round/card/GameCardCell.h"
#include "game/features/round/card/GameCardsViewNew.h"
#include "game/models/room/Room.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/core/random.h"
#include "runtime/device/Window.h"
#include "testing/HostedGame.h"
#include "testing/findView.h"
#include "testing/repeatUntil.h"
#include "testing/tap.h"

class Playthrough : public HostedGame {
public:
    /// `bots` is the number of simulated opponents in each round. Without them, the player gets every bingo. The host's
    /// first round always has many bots, so the constructor skips it. The player has already finished the
    /// tutorial and has 9000 XP.
    explicit Playthrough(int bots = 0, Window::Size window = {1280, 720})
        : HostedGame(Content::real, "games_count: 9 xp_count: 9000"), windowSize(window)
    {
        randomSource = [seed = ParkMiller(5)]() mutable { return seed.next(); };
        skipBotRound(bots);
    }

    ~Playthrough() override
    {
        endGame();
        randomSource = {};
    }

    /// Creates a stage that emulates the device's screen in the window.
    Ref<Stage> makeStage() override
    {
        const auto [width, height] = windowSize;
        auto made = make<Stage>(width, height);
        made->setScreen(device.screenWidth, device.screenHeight);
        made->setWindowSize(width, height);
        return made;
    }

    void goToLobby(Edition edition)
    {
        startGame(edition);
        EXPECT_TRUE(passUntil([this] { return game->currentScreen(); }, 5));
        pass(1);
        takeScreenshot("loading");
        signIn();
        pass(5);
        closeStartDialogs();
        takeScreenshot("lobby");
    }

    void buyCards(std::uint32_t count)
    {
        if (lobby()->state() == LobbyUI::STATE_LOBBY) {
            tap(findView<PlayButton>(lobby()));
            pass(3);
        }
        EXPECT_EQ(lobby()->state(), LobbyUI::STATE_BUY_CARDS);
        takeScreenshot("cards");
        for (BuyCardButton* card : findViews<BuyCardButton>(lobby()))
            if (card->index() == count - 1)
                tap(card);
        EXPECT_TRUE(passUntil([] { return Player::current()->hasCards(); }, 2));
        pass(1.2);
        takeScreenshot("countdown");
    }

    /// Plays until the results appear.
    void playRound()
    {
        EXPECT_TRUE(passUntil([this] { return screen()->state() == GameScreen::STATE_IN_GAME; }, 400));
        pass(2);
        takeScreenshot("ready");
        bool isMiddleSeen = false, isBingoSeen = false, isBallSpoken = false;
        repeatUntil([&] { return screen()->resultsUI() || ::testing::Test::HasFailure(); }, [&] {
            pass(0.5);
            isBallSpoken = isBallSpoken || isLatestBallBeingSpoken();
            for (const Ref<GameCard>& card : screen()->gameUI()->gameCardsView()->cards())
                playCard(card);
            if (!isMiddleSeen && Room::current()->numbers().size() == 16) {
                isMiddleSeen = true;
                pass(0.6);
                takeScreenshot("round");
            }
            if (!isBingoSeen && Player::current()->bingosInARound()) {
                isBingoSeen = true;
                pass(1.5);
                takeScreenshot("bingo");
                pass(2.5);
                takeScreenshot("winner");
            }
        });
        EXPECT_EQ(isBallSpoken, SoundManager::instance()->voiceoverEnabled());
    }

    void leaveResults()
    {
        pass(9);
        takeScreenshot("results");
        press("NEXT");
        pass(4);
        takeScreenshot("leaderboard");
        press("SKIP");
        pass(1);
        press("NEXT");
        EXPECT_TRUE(passUntil([this] { return !screen()->resultsUI(); }, 5));
        pass(2);
        closeStartDialogs();
        takeScreenshot("lobby-again");
    }

    GameScreen* screen() { return game->gameScreen(); }
    LobbyUI* lobby() { return screen()->lobbyUI(); }

    const Window::Size windowSize;

    /// Closes the dialogs that the lobby opens by itself.
    void closeStartDialogs()
    {
        for (int i = 0; i < 9 && DialogsManager::activeDialog(); ++i) {
            takeScreenshot("dialog-" + std::to_string(i));
            DialogsManager::closeAll({}, false);
            pass(3);
        }
    }

    /// Daubs the numbers called so far, and claims a bingo if there is one.
    void playCard(GameCard* card)
    {
        for (const Ref<GameCardCell>& cell : card->cells())
            if (card->enabled() && !cell->marked()
                && std::ranges::count(Room::current()->numbers(), cell->number()))
                tap(card, cell->middle());
        if (card->enabled() && !card->checkIsBingo().empty())
            tap(card->bingoButton());
    }

private:
    static bool isLatestBallBeingSpoken()
    {
        const std::vector<std::uint32_t>& balls = Room::current()->numbers();
        if (balls.empty())
            return false;
        const SoundInstance* number = shared<SoundLibrary>()->instance(
            (balls.back() < 10 ? "number0" : "number") + std::to_string(balls.back()));
        return number && number->isPlaying();
    }

    /// Does nothing if the button is not visible.
    void press(std::string_view text)
    {
        if (screen()->resultsUI())
            for (XButton* button : findViews<XButton>(screen()->resultsUI()))
                if (button->text() == text && button->visible())
                    return tap(button);
    }
};
