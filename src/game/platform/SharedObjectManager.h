// A small persistent key-value store on the device. Not for secrets.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/storage/KeyValueStore.h"

class SharedObjectManager : public Object {
public:
    static SharedObjectManager* instance() { return shared<SharedObjectManager>(); }

    SharedObjectManager();

    /// Returns an absent value if the property was never set. `defaultValue` applies only when storage is unavailable.
    Value getSharedProperty(std::string_view propertyName, const Value& defaultValue = {}) const;
    void setSharedProperty(std::string_view propertyName, const Value& propertyValue);
    /// Removes all properties.
    void clean();

private:
    std::optional<KeyValueStore> store_;
};
