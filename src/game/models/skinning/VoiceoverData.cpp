#include "game/models/skinning/VoiceoverData.h"

#include "game/audio/SoundManager.h"

double VoiceoverData::volume() const
{
    return assetName_ == "default" ? 0.6 : SoundManager::VOICEOVER_VOLUME;
}
