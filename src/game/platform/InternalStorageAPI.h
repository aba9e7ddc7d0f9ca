// The files that the game has fetched and keeps for later runs.
#pragma once
#include "runtime/core/shared.h"
#include "runtime/storage/CacheFolder.h"

class InternalStorageAPI : public CacheFolder {
public:
    static InternalStorageAPI* instance() { return shared<InternalStorageAPI>(); }

    InternalStorageAPI();

    /// Writes when no other work waits. `onCacheSaved` is called only once the file is complete in its place.
    void saveFile(const std::string& path, std::string data, Callback<> onCacheSaved);
};
