// The player's secrets and switches on this device: short bytes under a key, unreadable without the key file
// beside them, which only its owner may read.
#pragma once
#include "runtime/storage/Value.h"

class EncryptedStore {
public:
    /// Without a folder everything is kept for this run only.
    explicit EncryptedStore(const std::string& folder);

    /// Read from disk each time. None when it was never set, or can no longer be read.
    std::optional<std::string> get(std::string_view key) const;
    /// Like get(), but returns false if the file cannot be read right now, so that the key may still exist.
    bool read(std::string_view key, std::optional<std::string>& bytes) const;
    /// On disk when it returns; false, and a line in the log, when that fails.
    bool set(std::string_view key, std::string_view bytes);
    bool remove(std::string_view key);

private:
    std::string secret() const;
    Value load() const;
    void save(const Value& values) const;

    std::string keyFile_;
    std::string file_;
    Value unsaved_ = Value::object(); // when there is no folder
};
