#include "gallery/GalleryPage.h"
#include "game/models/skinning/SkinningData.h"
#include "game/ui/widgets/XButton.h"
#include "testing/PlayedRound.h"
#include "testing/loadFromPack.h"

namespace {

PlayedRound* play(GallerySheet& sheet, std::uint32_t cards)
{
    loadFromPack(gameManager()->skinningData()->getAssets());
    return sheet.addChild(make<PlayedRound>(cards, sheet.loadTexture("backgrounds/fair.png")));
}

/// The first card has power-ups, the second an x2 boost, the third a false claim, and the fourth a bingo.
void showStates(PlayedRound* round)
{
    for (std::size_t card = 0; card < 4; ++card)
        for (std::size_t cell = card; cell < 24; cell += 5)
            round->daub(cell, card);
    round->daub(round->drop(Powerup::X2, 1), 1);
    tap(round->card(2)->bingoButton(), {20, 20});
    round->card(3)->onBingo();
    round->card(3)->showBingoImage();
    for (const char* powerup : {Powerup::CASH, Powerup::SCORE, Powerup::XP, Powerup::MINIGAME,
             Powerup::INSTABINGO, Powerup::X2, Powerup::TRIPLE_DAUB})
        round->card(0)->addPowerUp(powerup);
}

/// Drops scores and other power-ups onto the cards, then collects them.
void showPowerups(PlayedRound* round)
{
    const auto after = [round](
                           double seconds, auto step) { animationClock.delayedCall(seconds, {round, step}); };
    round->screen()->controller()->dropScores(2);
    after(2, [round] {
        for (const char* powerup : {Powerup::CASH, Powerup::XP, Powerup::MINIGAME})
            round->cards()->addPowerUp(powerup);
    });
    after(5, [round] {
        for (std::size_t card = 0; card < 2; ++card)
            for (const std::uint32_t number : round->card(card)->getPowerupCellNumbers())
                for (std::size_t cell = 0; cell < 24; ++cell)
                    if (round->cell(cell, card).number() == number)
                        round->daub(cell, card);
    });
    after(8, [round] { round->cards()->addPowerUp(Powerup::TRIPLE_DAUB); });
}

constexpr auto GAME = GalleryPage::Stage::game;
const GalleryPage one{"round with 1 card", [](GallerySheet& sheet) { play(sheet, 1); }, GAME};
const GalleryPage two{"round with 2 cards", [](GallerySheet& sheet) {
    PlayedRound* round = play(sheet, 2);
    animationClock.delayedCall(2, {round, [round] { showPowerups(round); }});
}, GAME};
const GalleryPage three{"round with 3 cards", [](GallerySheet& sheet) { play(sheet, 3); }, GAME};
const GalleryPage four{"round with 4 cards", [](GallerySheet& sheet) {
    PlayedRound* round = play(sheet, 4);
    animationClock.delayedCall(2, {round, [round] { showStates(round); }});
    animationClock.delayedCall(5, {round, [round] { round->call(round->cell(4, 1).number()); }});
}, GAME};

}
