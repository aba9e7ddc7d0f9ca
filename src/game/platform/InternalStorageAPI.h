// The disk cache for downloaded content.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/storage/CacheFolder.h"

class InternalStorageAPI : public CacheFolder {
public:
    static InternalStorageAPI* instance() { return shared<InternalStorageAPI>(); }

    InternalStorageAPI();

    /// Writes the file at low priority. `onCacheSaved` is called only after it is completely written.
    void saveFile(const std::string& path, std::string data, Callback<> onCacheSaved);
};
