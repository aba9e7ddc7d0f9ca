// A round without a server, for tests, benchmarks and the gallery. Their code calls the balls and taps the cards.
#pragma once
#include "game/Game.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/round/card/GameCardCell.h"
#include "game/features/round/card/GameCardsViewNew.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/GameHintsManager.h"
#include "game/models/Player.h"
#include "game/models/game/GameData.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/room/Room.h"
#include "runtime/core/Clock.h"
#include "runtime/core/random.h"
#include "runtime/display/Stage.h"
#include "testing/BareGameScreen.h"
#include "testing/tap.h"

/// The round starts when the view is added to the stage.
class PlayedRound : public View {
public:
    explicit PlayedRound(std::uint32_t cards, Texture background = {}) : background_(std::move(background))
    {
        protocol::StaticDataMessage rules;
        rules.set_daub_hints_enabled(true);
        rules.set_free_daub_hint_rounds(100);
        rules.set_daubxp(6);
        rules.set_daubpoints(2);
        rules.set_cashpowerupquantity(15);
        rules.set_pointpowerupquantity(25);
        rules.set_xppowerupquantity(40);
        rules.set_bad_bingo_timer_attempts(2);
        gameManager()->gameData()->deserializeStaticData(rules);
        gameManager()->gameHintsManager()->deserializeStaticData(rules);

        protocol::SignInOkMessage signedIn;
        signedIn.mutable_player()->set_player_id(7);
        signedIn.mutable_player()->set_games_count(9);
        gameManager()->tutorialManager()->handleSignInOkMessage(signedIn);
        Player::setCurrent(make<Player>(signedIn.player()).get());
        const auto sourceBefore = std::exchange(
            randomSource, [seed = ParkMiller(11)]() mutable { return seed.next(); }); // always the same cards
        player()->debugCreateCards(cards);
        randomSource = sourceBefore;
        player()->setIsActivePlayer(true);
        const auto joined = make<Room>(protocol::RoomMessage());
        joined->setRoomType(make<RoomType>("fair").get());
        Room::setCurrent(joined);
    }

    static Player* player() { return Player::current(); }
    static Room* room() { return Room::current(); }
    GameScreen* screen() const { return game_->gameScreen(); }
    GameUI* gameUI() const { return screen()->gameUI(); }
    GameCardsViewNew* cards() const { return gameUI()->gameCardsView(); }
    GameCard* card(std::size_t index = 0) const { return cards()->cards().at(index); }
    GameCardCell& cell(std::size_t index, std::size_t card = 0) const
    {
        return *this->card(card)->cells().at(index);
    }

    /// Calls a number, as the server does.
    void call(std::uint32_t ball)
    {
        room()->numbers().push_back(ball);
        gameUI()->addBall(ball);
    }

    /// Taps the cell with this index.
    void tap(std::size_t cell, std::size_t card = 0)
    {
        ::tap(this->card(card), this->cell(cell, card).middle());
    }

    /// Sends one touch phase at a point in stage coordinates.
    void touch(TouchPhase phase, Point at) { touchStage(stage(), phase, at); }

    /// Calls the cell's number and taps the cell.
    void daub(std::size_t cell, std::size_t card = 0)
    {
        call(this->cell(cell, card).number());
        tap(cell, card);
    }

    /// Puts a power-up onto a card and returns the index of its cell.
    std::size_t drop(const std::string& powerup, std::size_t card = 0)
    {
        const std::vector<std::uint32_t> before = this->card(card)->getPowerupCellNumbers();
        this->card(card)->addPowerUp(powerup);
        for (std::size_t i = 0; i < CardGrid::NUMBERS; ++i)
            if (cell(i, card).activePowerup() == powerup && !cell(i, card).daubed()
                && std::ranges::find(before, cell(i, card).number()) == before.end())
                return i;
        throw std::runtime_error("No cell shows " + powerup);
    }

protected:
    void stageChanged(bool shown) override
    {
        if (!shown || game_)
            return;
        game_ = addChild(make<Game>());
        game_->showScreen(make<BareGameScreen>());
        if (background_) {
            auto background = make<Image>(background_);
            background->setWidth(layoutHelper()->stageWidth());
            background->setHeight(layoutHelper()->stageHeight());
            screen()->addChildAt(background, 1);
        }
        screen()->showGame();
    }

private:
    Texture background_;
    Ref<Game> game_;
};
