#include "game/assets/SoundAsset.h"

SoundAsset* SoundAsset::ButtonClick()
{
    struct Click : Object {
        Ref<SoundAsset> sound = make<SoundAsset>("button_click");
    };
    return shared<Click>()->sound;
}
