#include "game/session/LoadSoundsAndAnimations.h"

#include "game/audio/SoundLoadAssetQueue.h"
#include "game/audio/SoundManager.h"

void LoadSoundsAndAnimations::startExecution()
{
    const auto queue = make<SoundLoadAssetQueue>();
    SoundManager::instance()->setSoundLoadQueue(queue);
    queue->loadFullList({this, &LoadSoundsAndAnimations::finish});
}
