#include "runtime/device/Attribution.h"

#include "runtime/core/Timers.h"
#include "runtime/core/log.h"
#include "runtime/device/Device.h"
#include "runtime/storage/KeyValueStore.h"
#include "runtime/storage/json.h"

namespace {

Value campaign()
{
    Value data = Value::object({{"af_status", "Organic"}});
    for (const auto& [name, value] : device.parameters())
        if (name.starts_with("af_"))
            data.set(name, value);
    return data;
}

}

void Attribution::start(const std::string& developerKey, const std::string& applicationId)
{
    logLine("Attribution starts for application \"" + applicationId + "\""
            + (developerKey.empty() ? " without a key" : ""),
        "INFO");
    timers.once(500, {this, &Attribution::answer});
}

void Attribution::answer()
{
    bool first = false;
    try {
        KeyValueStore store(device.dataFolder, "attribution");
        first = !store.get("installed").isSet();
        if (first)
            store.set("installed", true);
    } catch (const std::runtime_error& error) {
        logLine(std::string("Attribution cannot record the installation: ") + error.what(), "ERROR");
    }
    Value data = campaign();
    data.set("is_first_launch", first);
    dispatchEvent(INSTALL_DATA, jsonText(data));
    if (!device.launch.empty())
        dispatchEvent(OPEN_DATA, jsonText(campaign()));
}

void Attribution::trackOpen()
{
    logLine("Attribution: the game has been opened", "INFO");
}
