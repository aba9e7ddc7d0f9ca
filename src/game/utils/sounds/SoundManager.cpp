#include "game/utils/sounds/SoundManager.h"

void SoundManager::playSfx(SoundAsset* /*sound*/, double /*delayTime*/, int /*loops*/, double /*volume*/,
    double /*startTime*/, bool /*allowMultiple*/)
{
    // Nothing can be loaded yet.
}
