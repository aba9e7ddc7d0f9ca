#include "game/models/skinning/CustomizerItemBase.h"

#include "game/GameManager.h"
#include "game/models/game/GameData.h"

Ref<CustomizerItemBase> CustomizerItemBase::createDefault(
    protocol::CustomizationType type, std::string name, std::string sourceAssetPath)
{
    auto item = make<CustomizerItemBase>();
    item->id_ = 0;
    item->type_ = type;
    item->name_ = std::move(name);
    item->sourceAssetPath_ = std::move(sourceAssetPath);
    item->rarity_ = protocol::NORMAL;
    item->quantity_ = 1;
    item->defaultItem_ = true;
    return item;
}

double CustomizerItemBase::dustGain() const
{
    return gameManager()->gameData()->getCustomizerDustGain(rarity_);
}
