#include "gallery/GalleryPage.h"
#include "game/controls/XButton.h"
#include "game/models/skinning/SkinningData.h"
#include "testing/PlayedRound.h"
#include "testing/loadFromPack.h"

namespace {

PlayedRound* play(GallerySheet& sheet, std::uint32_t cards)
{
    loadFromPack(gameManager()->skinningData()->getAssets());
    return sheet.addChild(make<PlayedRound>(cards, sheet.picture("backgrounds/fair.png")));
}

/// The second card is doubled, the third was claimed too early, and the fourth has won.
void showStates(PlayedRound* round)
{
    for (std::size_t card = 0; card < 4; ++card)
        for (std::size_t cell = card; cell < 24; cell += 5)
            round->daub(cell, card);
    round->daub(round->drop(Powerup::X2, 1), 1);
    round->tap(round->card(2)->bingoButton(), {20, 20});
    round->card(3)->onBingo();
    round->card(3)->showBingoImage();
    for (const char* powerup : {Powerup::CASH, Powerup::SCORE, Powerup::XP, Powerup::MINIGAME,
             Powerup::INSTABINGO, Powerup::X2, Powerup::TRIPLE_DAUB})
        round->card(0)->addPowerUp(powerup);
}

constexpr auto GAME = GalleryPage::Stage::game;
const GalleryPage one{"round with 1 card", [](GallerySheet& sheet) { play(sheet, 1); }, GAME};
const GalleryPage two{"round with 2 cards", [](GallerySheet& sheet) { play(sheet, 2); }, GAME};
const GalleryPage three{"round with 3 cards", [](GallerySheet& sheet) { play(sheet, 3); }, GAME};
const GalleryPage four{"round with 4 cards", [](GallerySheet& sheet) {
    PlayedRound* round = play(sheet, 4);
    animationClock.delayedCall(2, {round, [round] { showStates(round); }});
    animationClock.delayedCall(5, {round, [round] { round->call(round->cell(4, 1).number()); }});
}, GAME};

}
