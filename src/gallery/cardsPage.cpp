#include "gallery/GalleryPage.h"
#include "game/Game.h"
#include "game/controls/GameCard.h"
#include "game/controls/GameCardCell.h"
#include "game/controls/XButton.h"
#include "game/models/GameHintsManager.h"
#include "game/models/Player.h"
#include "game/models/TutorialManager.h"
#include "game/models/game/GameData.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/powerups/PowerupDropTweenStyle.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/roomClasses/Room.h"
#include "game/models/skinning/SkinningData.h"
#include "game/screens/GameScreen.h"
#include "game/screens/gameScreenClasses/GameCardsViewNew.h"
#include "game/screens/gameScreenClasses/GameUI.h"
#include "game/utils/LayoutHelper.h"
#include "runtime/core/random.h"
#include "runtime/display/Stage.h"
#include "testing/loadFromPack.h"

namespace {

/// A round without a server, and what the player does in it.
class PlayedRound : public View {
public:
    PlayedRound(std::uint32_t cards, Texture background) : background_(std::move(background))
    {
        loadFromPack(gameManager()->skinningData()->getAssets());
        protocol::StaticDataMessage rules;
        rules.set_daub_hints_enabled(true);
        rules.set_daubxp(6);
        rules.set_cashpowerupquantity(15);
        rules.set_pointpowerupquantity(25);
        rules.set_xppowerupquantity(40);
        rules.set_bad_bingo_timer_attempts(2);
        gameManager()->gameData()->deserializeStaticData(rules);
        gameManager()->gameHintsManager()->deserializeStaticData(rules);

        protocol::SignInOkMessage signedIn;
        signedIn.mutable_player()->set_player_id(7);
        signedIn.mutable_player()->set_games_count(6);
        gameManager()->tutorialManager()->handleSignInOkMessage(signedIn);
        Player::setCurrent(make<Player>(signedIn.player()).get());
        gameManager()->powerupModel()->addPowerup(Powerup::X2, 3, "gallery");
        randomSource = [seed = ParkMiller(11)]() mutable { return seed.next(); };
        Player::current()->debugCreateCards(cards);
        randomSource = {};
        const auto room = make<Room>(protocol::RoomMessage());
        room->setRoomType(make<RoomType>("fair").get());
        Room::setCurrent(room);
    }

    GameCard* card(std::size_t index) const
    {
        return game_->gameScreen()->gameUI()->gameCardsView()->cards().at(index);
    }

    void after(double seconds, std::function<void()> step)
    {
        animationClock.delayedCall(seconds, {this, std::move(step)});
    }

    void call(std::uint32_t ball)
    {
        Room::current()->numbers().push_back(ball);
        game_->gameScreen()->gameUI()->addBall(ball);
    }

    void tap(const View* view, Point at)
    {
        const Rect screen = stage()->viewport();
        const Point point = view->localToGlobal(at);
        const Point pixel{
            screen.x + point.x * stage()->contentScale(), screen.y + point.y * stage()->contentScale()};
        stage()->touch(0, TouchPhase::began, pixel);
        stage()->touch(0, TouchPhase::ended, pixel);
    }

    /// Its number is called, and the player daubs it.
    void daub(GameCard* card, const GameCardCell* cell)
    {
        call(cell->number());
        tap(card, cell->middle());
    }

    void daub(std::size_t card, std::size_t cell) { daub(this->card(card), this->card(card)->cells()[cell]); }

    /// Drops a power-up and collects it.
    void collect(std::size_t index, const std::string& powerup)
    {
        card(index)->addPowerUp(powerup);
        for (const Ref<GameCardCell>& cell : card(index)->cells())
            if (cell->activePowerup() == powerup)
                return daub(card(index), cell);
    }

protected:
    void stageChanged(bool shown) override
    {
        if (!shown || game_)
            return;
        game_ = addChild(make<Game>());
        game_->showGameScreen();
        GameScreen* screen = game_->gameScreen();
        game_->addChild(Ref(screen));
        auto background = make<Image>(background_);
        background->setWidth(layoutHelper()->stageWidth());
        background->setHeight(layoutHelper()->stageHeight());
        screen->addChildAt(background, 1);
        screen->showGame();
    }

private:
    Texture background_;
    Ref<Game> game_;
};

PlayedRound* play(GallerySheet& sheet, std::uint32_t cards)
{
    return sheet.addChild(make<PlayedRound>(cards, sheet.picture("backgrounds/fair.png")));
}

/// The second card is doubled, the third was claimed too early, and the fourth has won.
void showStates(GallerySheet& sheet)
{
    PlayedRound* round = play(sheet, 4);
    round->after(2, [round] {
        for (std::size_t card = 0; card < 4; ++card)
            for (std::size_t cell = card; cell < 24; cell += 5)
                round->daub(card, cell);
        round->collect(1, Powerup::X2);
        round->tap(round->card(2)->bingoButton(), {20, 20});
        round->card(3)->onBingo();
        round->card(3)->showBingoImage();
        for (const char* powerup : {Powerup::CASH, Powerup::SCORE, Powerup::XP, Powerup::MINIGAME,
                 Powerup::INSTABINGO, Powerup::X2, Powerup::TRIPLE_DAUB})
            round->card(0)->addPowerUp(powerup);
    });
    round->after(5, [round] { round->call(round->card(1)->cells()[4]->number()); });
}

constexpr auto GAME = GalleryPage::Stage::game;
const GalleryPage one{"round with 1 card", [](GallerySheet& sheet) { play(sheet, 1); }, GAME};
const GalleryPage two{"round with 2 cards", [](GallerySheet& sheet) { play(sheet, 2); }, GAME};
const GalleryPage three{"round with 3 cards", [](GallerySheet& sheet) { play(sheet, 3); }, GAME};
const GalleryPage four{"round with 4 cards", showStates, GAME};

}
