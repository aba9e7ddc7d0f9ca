#include "testing/playthrough/Chapter.h"

namespace {

const Chapter roundChapter{"round", 10, [](Walkthrough& walk) {
    walk.buyCards(2);
    walk.playRound();
    walk.leaveResults();
    walk.afterRestart(
        [games = Player::current()->gamesCount()] { EXPECT_GE(Player::current()->gamesCount(), games); });
}};

}
