// The files that the client has fetched and keeps for later runs.
#pragma once
#include "runtime/core/Worker.h"

/// Names may come from outside: one that would leave the folder is a file that is not there, and cannot be written.
/// Reading and writing wait in the worker's queue, so there is one at a time.
class CacheFolder : public Object {
public:
    CacheFolder(std::string folder, Worker* worker);

    bool exists(std::string_view name) const;
    void read(std::string_view name, Callback<Outcome<std::string>&> done);
    /// Reads the file whenever it is called, for jobs that go on to make something of it. Throws std::runtime_error.
    std::function<std::string()> reader(std::string_view name) const;
    /// The file gets its name once it is complete; when the writing fails, an older one stays.
    /// The outcome's value is the count of bytes.
    void write(std::string_view name, std::string bytes, Callback<Outcome<std::size_t>&> done = {});
    /// On disk when it returns. Throws std::runtime_error.
    void writeNow(std::string_view name, std::string_view bytes);
    /// It need not be there.
    void remove(std::string_view name);

private:
    /// Empty for a name that is not safe.
    std::string path(std::string_view name) const;

    std::string folder_;
    Ref<Worker> worker_;
};
