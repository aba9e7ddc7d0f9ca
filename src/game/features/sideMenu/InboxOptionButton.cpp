#include "game/features/sideMenu/InboxOptionButton.h"

#include "game/GameManager.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/gifts/GiftsModel.h"

void InboxOptionButton::initialize()
{
    OptionButton::initialize();
    const auto refresh = [this] {
        const bool tutorialPassed = gameManager()->tutorialManager()->tutorialFirstLevelPassed();
        setLabelCount(tutorialPassed ? gameManager()->giftsModel()->availableToGetCount() : 0);
    };
    gameManager()->giftsModel()->addEventListener(GiftsModel::EVENT_CHANGE_AVAILABLE_TO_GET, {this, refresh});
    refresh();
}
