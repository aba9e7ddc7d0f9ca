// Plays what the player hears.
#pragma once
#include "game/assets/SoundAsset.h"

class SoundManager : public Object {
public:
    static SoundManager* instance() { return shared<SoundManager>(); }

    /// A sound that is not loaded is skipped. With `allowMultiple` it may sound over itself.
    void playSfx(SoundAsset* sound, double delayTime = 0, int loops = 0, double volume = 1,
        double startTime = 0, bool allowMultiple = false);
};
