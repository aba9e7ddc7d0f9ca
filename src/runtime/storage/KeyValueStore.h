// A few small values that stay on the device between runs: booleans, numbers and texts. Not for secrets.
#pragma once
#include "runtime/storage/Value.h"

class KeyValueStore {
public:
    /// Throws std::runtime_error when the folder cannot be used. Without one the values are kept for this run only.
    KeyValueStore(const std::string& folder, const std::string& name);

    /// Absent for a key that was never set.
    Value get(std::string_view key) const { return values_[key]; }
    /// On disk when it returns. When that fails it throws std::runtime_error, and keeps the value for this run.
    void set(std::string_view key, const Value& value);
    /// Removes everything, or throws std::runtime_error and changes nothing.
    void clear();

private:
    std::string file_; // empty without a folder
    Value values_ = Value::object();
};
