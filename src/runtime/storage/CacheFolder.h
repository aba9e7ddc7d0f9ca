// A folder whose files are read and written by name: the cache of downloads, or the files that come with the program.
#pragma once
#include "runtime/core/Worker.h"

/// Names may come from the server. One that would escape the folder is treated as missing and cannot be written. read()
/// and write() are queued on the worker, which handles them one at a time.
class CacheFolder : public Object {
public:
    CacheFolder(std::string folder, Worker* worker);

    bool exists(std::string_view name) const;
    void read(std::string_view name, Callback<Outcome<std::string>&> done);
    /// Returns a function that reads the file, for use inside a worker job. The function throws std::runtime_error.
    std::function<std::string()> reader(std::string_view name) const;
    /// Writes atomically: if it fails, the old file stays. The outcome's value is the number of bytes.
    void write(std::string_view name, std::string bytes, Callback<Outcome<std::size_t>&> done = {});
    /// Writes synchronously. Throws std::runtime_error.
    void writeNow(std::string_view name, std::string_view bytes);
    /// Returns false if there was no such file or it cannot be removed.
    bool remove(std::string_view name);

private:
    /// Returns an empty path for an unsafe name.
    std::string path(std::string_view name) const;

    std::string folder_;
    Ref<Worker> worker_;
};
