#include "game/platform/SharedObjectManager.h"

#include "game/logging/sosTrace.h"
#include "runtime/device/Device.h"

SharedObjectManager::SharedObjectManager()
{
    try {
        store_.emplace(device.dataFolder, "mirvobingopellora");
    } catch (const std::exception& error) {
        sosTrace(std::string("Error while trying to access SharedObject : ") + error.what(), SOSLog::ERROR);
    }
}

Value SharedObjectManager::getSharedProperty(std::string_view propertyName, const Value& defaultValue) const
{
    return store_ ? store_->get(propertyName) : defaultValue;
}

void SharedObjectManager::setSharedProperty(std::string_view propertyName, const Value& propertyValue)
try {
    if (store_)
        store_->set(propertyName, propertyValue);
    else
        sosTrace("Error - no sharedObject present", SOSLog::ERROR);
} catch (const std::exception& error) {
    sosTrace(std::string("Failed to flush SharedObject : ") + error.what(), SOSLog::ERROR);
}

void SharedObjectManager::clean()
try {
    if (store_)
        store_->clear();
} catch (const std::exception& error) {
    sosTrace(std::string("Failed to clear SharedObject : ") + error.what(), SOSLog::ERROR);
}
