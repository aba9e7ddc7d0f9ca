#include "game/models/GameHintsManager.h"

void GameHintsManager::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    isEnabledOnServer_ = staticData.daub_hints_enabled();
    freeDaubHintRounds_ = staticData.free_daub_hint_rounds();
    hintPrice_ = staticData.daub_hints_price();
}
