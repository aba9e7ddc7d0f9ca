#include "game/core/Settings.h"

#include "game/GameManager.h"
#include "game/assets/MovieClipAsset.h"
#include "game/logging/sosTrace.h"
#include "game/models/offers/OfferManager.h"
#include "game/store/StoreData.h"
#include "runtime/core/log.h"
#include "runtime/core/random.h"
#include "runtime/net/address.h"
#include "runtime/storage/json.h"

namespace {

constexpr int USUAL_FPS = 24;

void readIfPresent(std::string& text, const Value& value)
{
    if (value.isPresent())
        text = value.toText();
}

/// Reads a point from two list elements, starting at `first`.
Point pointIn(const Value& list, std::size_t first)
{
    return {list[first].toNumber(), list[first + 1].toNumber()};
}

std::map<std::string, StorePlaqueStyle, std::less<>> plaqueStyles(const Value& table)
{
    std::map<std::string, StorePlaqueStyle, std::less<>> styles;
    for (const auto& [index, colours] : table.members()) {
        if (!colours.isList())
            throw std::runtime_error("The colours of the plaque " + index + " are no list");
        styles.emplace(index, colours);
    }
    return styles;
}

template <class Styles>
std::optional<StorePlaqueStyle> styleAt(const Styles& styles, int index)
{
    const auto found = styles.find(std::to_string(index));
    return found == styles.end() ? std::nullopt : std::optional(found->second);
}

}

Settings::Settings() = default;

Settings::~Settings() = default;

bool Settings::parseFromJSON(const std::string& text)
try {
    const Value file = parseJson(text);
    if (!file.isObject())
        throw std::runtime_error("The settings are no object");
    Values values = values_;
    values.read(file);
    const auto catalogue = make<StoreData>();
    catalogue->deserializeSettingsData(file);
    gameManager()->offerManager()->parseOffers(file[OfferItem::SETTINGS_KEY]);
    // Parsing has succeeded, so commit the results.
    gameManager()->storeData()->takeCatalogue(*catalogue);
    values_ = std::move(values);
    return true;
} catch (const std::exception& error) {
    sosTrace(std::string("error : ") + error.what(), SOSLog::WARNING);
    logLine(std::string("Error in the settings file: ") + error.what(), "ERROR"); // for operators
    return false;
}

// A missing key resets its value to the default, except where the code below keeps the old value.
void Settings::Values::read(const Value& file)
{
    latestVersion = file["latest_version"].toText();
    cutoffVersion = file["cutoff_version"].toText();
    appURL = file["app_url"].toText();
    maintenance = file["maintenance"].isSet();
    maintenanceTitle = file["maintenanceTitle"].toText();
    maintenanceText = file["maintenanceText"].toText();
    if (const Value chosen = file["preselect_all"]; chosen.isPresent())
        preselectAll = chosen.isSet();
    readServers(file["servers"]);
    readIfPresent(assetsFolderUrl, file["s3_assets_directory"]);
    readIfPresent(assetIndexFolder, file["asset_index_directory"]);
    snowEnabled = file["snow"].isSet();
    isSuperSale = file["super_sale"].isSet();
    isOfferOnStoreSuperSalePrefered = file["is_offer_on_store_super_sale_prefered"].isSet();
    shareLink = file["shareLink"].toText();
    ddnaLoggingEnabled = file["ddnaLogging"].isSet();
    avatarProxyPrefix = file["avatarProxySetting"].toText();
    firstStartTutorType = file["firstStartTutorType"].toText();
    firstStartTutorABEven = file["firstStartTutorABEven"].isSet();
    minigamePowerupsEnabled = file["minigamePowerupsEnabled"].isSet();
    if (const Value block = file["clientSettings"]; block["enabled"].isSet())
        readClientSettings(block);
}

void Settings::Values::readServers(const Value& list)
{
    servers.clear();
    for (const Value& each : list.values()) {
        servers.push_back({each["host"].toText(), each["port"].toInt32(), each["ssl"].isSet()});
        if (!servers.back().useSSL && !isLoopback(servers.back().host))
            sosTrace("Passwords are sent unencrypted to " + servers.back().host
                    + ": its entry in the settings has no \"ssl\": true",
                SOSLog::WARNING);
        if (firstServerHost.empty())
            firstServerHost = servers.back().host;
    }
}

void Settings::Values::readClientSettings(const Value& block)
{
    customBackground = block["customBackground"].toText();
    logoImageUrl = block["logoImageUrl"].toText();
    if (const Value shift = block["logoImageShift"]; shift.size() >= 2)
        logoImageShift = pointIn(shift, 0);
    const std::string before = std::exchange(storeCatAnimation, block["storeCatAnimation"].toText());
    if (!storeCatAnimation.empty() && storeCatAnimation != before)
        customStoreCatAsset = make<MovieClipAsset>(storeCatAnimation, false);
    if (const Value places = block["storeCatPivotAndShift"]; places.size() >= 4) {
        storeCatPivot = pointIn(places, 0);
        storeCatShift = pointIn(places, 2);
    }
    storeCatFps = block["storeCatFps"].isPresent() ? block["storeCatFps"].toInt32() : USUAL_FPS;
    if (const Value table = block["storeCashPlaquesStyle"]; table.isPresent())
        storeCashPlaqueStyles = plaqueStyles(table);
    if (const Value table = block["storePowerupPlaquesStyle"]; table.isPresent())
        storePowerupPlaqueStyles = plaqueStyles(table);
    if (const Value table = block["eventBackgroundReplacementTable"]; table.isPresent()) {
        eventBackgroundReplacementTable.clear();
        for (const auto& [name, replacement] : table.members())
            eventBackgroundReplacementTable[name] = replacement.toText();
    }
    eventCustomizerDropFinishTime = block["eventCustomizerDropFinishTime"].toUint32();
    eventCustomizerDropWeight = block["eventCustomizerDropWeight"].toInt32();
    eventCustomizerDropsRaw = block["eventCustomizerDropTable"];
}

const std::string& Settings::cutoffVersion() const
{
    return values_.cutoffVersion.empty() ? values_.latestVersion : values_.cutoffVersion;
}

const std::string& Settings::assetIndexParent() const
{
    return values_.assetIndexFolder.empty() ? values_.assetsFolderUrl : values_.assetIndexFolder;
}

void Settings::setMaintenance(bool maintenance)
{
    if (std::exchange(values_.maintenance, maintenance) != maintenance)
        dispatchEvent(MAINTENANCE_STATUS_CHANGE);
}

std::optional<Server> Settings::getPreferredOrRandomServer()
{
    std::vector<Server>& servers = values_.servers;
    if (servers.empty())
        return {};
    auto chosen = std::ranges::find_if(servers, [this](const Server& each) {
        return preferredServer_ && each.host == preferredServer_->host && each.port == preferredServer_->port;
    });
    if (chosen == servers.end()) {
        const auto hasFailed = [this](const Server& each) {
            return std::ranges::find(failedServers_, each) != failedServers_.end();
        };
        if (std::ranges::all_of(servers, hasFailed))
            failedServers_.clear();
        const auto failed = std::ranges::partition(servers, std::not_fn(hasFailed));
        chosen = servers.begin() + randomIndex(servers.size() - failed.size());
    }
    preferredServer_ = *chosen;
    servers.erase(chosen);
    return preferredServer_;
}

void Settings::avoidLastServer()
{
    if (preferredServer_)
        failedServers_.push_back(*preferredServer_);
    preferredServer_.reset();
}

const std::string& Settings::getBackgroundReplacement(const std::string& name) const
{
    if (!values_.customBackground.empty())
        return values_.customBackground;
    const auto found = values_.eventBackgroundReplacementTable.find(name);
    const bool replaced = found != values_.eventBackgroundReplacementTable.end() && !found->second.empty();
    return replaced ? found->second : name;
}

std::optional<StorePlaqueStyle> Settings::getStoreCashPlaqueStyleByIndex(int index) const
{
    return styleAt(values_.storeCashPlaqueStyles, index);
}

std::optional<StorePlaqueStyle> Settings::getStorePowerupPlaqueStyleByIndex(int index) const
{
    return styleAt(values_.storePowerupPlaqueStyles, index);
}
