#include "game/commands/gameLoading/LoadSoundsAndAnimations.h"

#include "game/utils/sounds/SoundLoadAssetQueue.h"
#include "game/utils/sounds/SoundManager.h"

void LoadSoundsAndAnimations::startExecution()
{
    const auto queue = make<SoundLoadAssetQueue>();
    SoundManager::instance()->setSoundLoadQueue(queue);
    queue->loadFullList({this, &LoadSoundsAndAnimations::finish});
}
