#include "game/features/sideMenu/InboxOptionButton.h"

#include "game/GameManager.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/gifts/GiftsModel.h"

void InboxOptionButton::initialize()
{
    OptionButton::initialize();
    gameManager()->giftsModel()->addEventListener(
        GiftsModel::EVENT_CHANGE_AVAILABLE_TO_GET, {this, &InboxOptionButton::refreshCount});
    refreshCount();
}

void InboxOptionButton::refreshCount()
{
    const bool knowsGame = gameManager()->tutorialManager()->tutorialFirstLevelPassed();
    setLabelCount(knowsGame ? gameManager()->giftsModel()->availableToGetCount() : 0);
}
