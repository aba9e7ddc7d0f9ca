#include "game/features/round/card/bingoClaim.h"

#include "game/GameManager.h"
#include "game/audio/SoundManager.h"
#include "game/features/round/GameScreenController.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/round/card/GameCardCell.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/Card.h"
#include "game/models/Player.h"
#include "game/models/game/GameData.h"
#include "game/net/ConnectionManager.h"
#include "game/net/TimeService.h"
#include "runtime/core/random.h"

namespace {

TutorialManager& tutorial()
{
    return *gameManager()->tutorialManager();
}

void playBadBingo()
{
    SoundManager::instance()->playBadBingo();
    SoundManager::instance()->playSfx(SoundAsset::BadBingoOpen());
}

void winTutorialCard(const GameCard& card)
{
    // Award first: confirming the bingo ends the x2 that doubles the awards.
    tutorial().addAwardsForBingo(card.index());
    card.gameScreenController()->confirmBingo(card.card()->cardId, tutorial().winnersCount() + 1);
    tutorial().addPlayerToWinners();
    GameUI::current()->tutorialStepHidePowerupBall();
    const Player& player = *Player::current();
    if (player.bingosInARound() >= player.cards().size())
        tutorial().finishTutorialRound(true);
}

void loseTutorialCard(GameCard& card)
{
    Player& player = *Player::current();
    player.setBadBingosInARound(player.badBingosInARound() + 1);
    playBadBingo();
    card.onBadBingo();
    if (player.badBingosInARound() >= int(player.cards().size()))
        tutorial().finishTutorialRound(false);
}

void judgeDebugClaim(const GameCard& card, bool isBingo)
{
    if (isBingo)
        card.gameScreenController()->confirmBingo(
            card.card()->cardId, randomDouble() < 0.5 ? 1 : std::uint32_t(1 + randomIndex(10)));
    else
        GameUI::current()->showBadBingo(card.card()->cardId);
}

}

void claimBingo(GameCard& card)
{
    card.setEnabled(false);
    const bool firstRound = !tutorial().tutorialFirstLevelPassed();
    if (!firstRound)
        for (const Ref<GameCardCell>& cell : card.cells())
            cell->removeDaubHintAnimation();

    const bool isBingo = !card.checkIsBingo().empty();
    const int falseClaims = firstRound ? 0 : card.penalty().count();
    if (!isBingo && falseClaims < gameManager()->gameData()->badBingoTimerAttempts()) {
        card.penalty().begin(falseClaims, TimeService::serverTimeMs());
        card.onBadBingo(true);
        playBadBingo();
    } else if (!tutorial().allTutorialLevelsPassed()) {
        isBingo ? winTutorialCard(card) : loseTutorialCard(card);
    } else if (Player::IS_DEBUG_ROUND) {
        judgeDebugClaim(card, isBingo);
    } else {
        ConnectionManager::instance()->sendBingoMessage(*card.card());
    }
}

void claimInstantBingo(GameCard& card, std::uint32_t number)
{
    card.card()->instantBingoNumber = number;
    card.setEnabled(false);
    if (tutorial().allTutorialLevelsPassed())
        ConnectionManager::instance()->sendBingoMessage(*card.card());
    else
        winTutorialCard(card);
}
