// A few small values that this device remembers between runs. What is secret is kept elsewhere.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/storage/KeyValueStore.h"

class SharedObjectManager : public Object {
public:
    static SharedObjectManager* instance() { return shared<SharedObjectManager>(); }

    SharedObjectManager();

    /// Absent when it was never set. `defaultValue` is for a device that cannot remember anything.
    Value getSharedProperty(std::string_view propertyName, const Value& defaultValue = {}) const;
    void setSharedProperty(std::string_view propertyName, const Value& propertyValue);
    /// Forgets everything.
    void clean();

private:
    std::optional<KeyValueStore> store_;
};
