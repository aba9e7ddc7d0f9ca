/*
 * Implements what the customizer types share: setting up built-in items, naming the type, fetching
 * the image on demand and reporting a finished load. Most of it depends on `type_`, which comes
 * from the constructor or becomeDefault().
 */
#include "game/models/skinning/CustomizerItemBase.h"

#include "game/GameManager.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/loading/LoadManager.h"
#include "game/models/game/GameData.h"

// Expects a newly constructed item, as createDefault() passes it. The fields not set here keep
// their initial values, which leaves the uid empty and the set id at -1.
void CustomizerItemBase::becomeDefault(
    protocol::CustomizationType type, std::string name, std::string sourceAssetPath)
{
    id_ = 0;
    type_ = type;
    name_ = std::move(name);
    sourceAssetPath_ = std::move(sourceAssetPath);
    rarity_ = protocol::NORMAL;
    quantity_ = 1;
    defaultItem_ = true;
}

const char* CustomizerItemBase::getTypeLabel() const
{
    switch (type_) {
    case protocol::DAUB_ICON:
        return "Custom Dauber";
    case protocol::CARD:
        return "Card Skin";
    case protocol::VOICEOVER:
        return "Caller Pack";
    default:
        return "unknown";
    }
}

// Has the same cases as getTypeLabel(). A new type needs an entry in both, or it is reported as
// "unknown".
const char* CustomizerItemBase::getTypeStringID() const
{
    switch (type_) {
    case protocol::DAUB_ICON:
        return "customDauber";
    case protocol::CARD:
        return "customCardSkin";
    case protocol::VOICEOVER:
        return "customCallerPack";
    default:
        return "unknown";
    }
}

ImageAsset* CustomizerItemBase::uiAsset()
{
    if (!uiAsset_) {
        // Any type other than a dauber or a card skin gets the voice folder. A card skin with the
        // path "x" loads "customizers/cards/x.png".
        const char* folder = type_ == protocol::DAUB_ICON ? "daubers/"
            : type_ == protocol::CARD                     ? "cards/"
                                                          : "voiceovers/";
        uiAsset_ = LoadManager::instance()->getImageAssetByName(
            "customizers/" + std::string(folder) + sourceAssetPath_ + ".png");
    }
    return uiAsset_;
}

void CustomizerItemBase::callOnLoadComplete()
{
    // The member is emptied before the call, so a callback that starts another load can store a
    // new one without losing it.
    std::exchange(onLoadComplete_, {})();
    dispatchEvent(EVENT_RESOURCES_LOADED);
}

double CustomizerItemBase::dustGain() const
{
    return gameManager()->gameData()->getCustomizerDustGain(rarity_);
}
