#include "gallery/GalleryPage.h"
#include "gallery/repeated.h"
#include "game/features/round/hud/ReadyGo.h"
#include "game/features/round/hud/ScreenCatScooter.h"
#include "game/features/round/hud/WinnersPane.h"
#include "game/models/skinning/SkinningData.h"
#include "testing/PlayedRound.h"
#include "testing/loadFromPack.h"

namespace {

constexpr double START_DELAY = 2.5; // seconds until the round is visible

PlayedRound* play(GallerySheet& sheet)
{
    loadFromPack(gameManager()->skinningData()->getAssets());
    return sheet.addChild(make<PlayedRound>(2, sheet.loadTexture("backgrounds/fair.png")));
}

constexpr auto GAME = GalleryPage::Stage::game;

const GalleryPage balls{"round: balls and winners", [](GallerySheet& sheet) {
    PlayedRound* round = play(sheet);
    repeated(round, 1.5, [round, ball = 7U]() mutable {
        round->gameUI()->addBall(ball);
        ball = (ball + 31) % 75 + 1;
    }, START_DELAY);
    repeated(round, 2.5, [round, place = 0U]() mutable {
        round->gameUI()->addWinner(WinnersPane::debugGetPlayerBingoedMessage(false, ++place));
    }, START_DELAY);
}, GAME};

const GalleryPage bingo{"round: bingo", [](GallerySheet& sheet) {
    PlayedRound* round = play(sheet);
    repeated(round, 3, [round] { round->gameUI()->debugShowBingoOnRandomCard(); }, START_DELAY);
}, GAME};

const GalleryPage intros{"round: intros", [](GallerySheet& sheet) {
    PlayedRound* round = play(sheet);
    repeated(round, 7, [round] { make<ScreenCatScooter>()->show(round->gameUI()->topLayer()); }, START_DELAY);
    repeated(round, 7, [round] { make<ReadyGo>()->show(round->gameUI()->topLayer()); }, START_DELAY + 4);
}, GAME};

}
