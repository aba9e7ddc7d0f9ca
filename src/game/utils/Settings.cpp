#include "game/utils/Settings.h"

#include "game/GameManager.h"
#include "game/sosTrace.h"
#include "game/store/StoreData.h"
#include "runtime/storage/json.h"

bool Settings::parseFromJSON(const std::string& text)
try {
    const Value file = parseJson(text);
    if (!file.isObject())
        throw std::runtime_error("The settings are no object");
    if (firstServerHost_.empty())
        firstServerHost_ = file["servers"][0]["host"].toText();
    if (const Value folder = file["s3_assets_directory"]; folder.isPresent())
        assetsFolderUrl_ = folder.toText();
    if (const Value folder = file["asset_index_directory"]; folder.isPresent())
        assetIndexFolder_ = folder.toText();
    appURL_ = file["app_url"].toText();
    shareLink_ = file["shareLink"].toText();
    avatarProxyPrefix_ = file["avatarProxySetting"].toText();
    minigamePowerupsEnabled_ = file["minigamePowerupsEnabled"].isSet();
    gameManager()->storeData()->deserializeSettingsData(file);
    return true;
} catch (const std::exception& error) {
    sosTrace(std::string("error : ") + error.what(), SOSLog::WARNING);
    return false;
}

void Settings::setMaintenance(bool maintenance)
{
    if (std::exchange(maintenance_, maintenance) != maintenance)
        dispatchEvent(MAINTENANCE_STATUS_CHANGE);
}
