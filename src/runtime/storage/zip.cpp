#include "runtime/storage/zip.h"

#include <zip.h>

namespace {

constexpr zip_int64_t maxEntries = 10'000;

[[noreturn]] void fail(const std::string& reason)
{
    throw std::runtime_error("Invalid zip archive: " + reason);
}

struct Close {
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_source_t* source) const { zip_source_free(source); }
    void operator()(zip_file_t* file) const { zip_fclose(file); }
};

template <class T>
using Owned = std::unique_ptr<T, Close>;

/// Ignores the size that the archive declares, which may be wrong.
std::string unpack(zip_t* archive, zip_uint64_t index, std::size_t mostBytes)
{
    const Owned<zip_file_t> file(zip_fopen_index(archive, index, 0));
    if (!file)
        fail(zip_strerror(archive));
    std::string bytes;
    std::array<char, 1 << 16> buffer;
    while (const zip_int64_t count = zip_fread(file.get(), buffer.data(), buffer.size())) {
        if (count < 0)
            fail(zip_file_strerror(file.get()));
        if (std::size_t(count) > mostBytes - bytes.size())
            fail("its unpacked size exceeds the limit");
        bytes.append(buffer.data(), std::size_t(count));
    }
    return bytes;
}

}

std::vector<ZipEntry> readZip(std::string_view bytes, std::size_t mostBytes)
{
    if (bytes.empty())
        fail("no data"); // libzip would treat it as a new archive
    zip_error_t error;
    zip_error_init(&error);
    Owned<zip_source_t> source(zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error));
    const Owned<zip_t> archive(source ? zip_open_from_source(source.get(), ZIP_RDONLY, &error) : nullptr);
    if (!archive)
        fail(zip_error_strerror(&error));
    source.release(); // now owned by the archive
    const zip_int64_t count = zip_get_num_entries(archive.get(), 0);
    if (count > maxEntries)
        fail("too many files");
    std::vector<ZipEntry> entries;
    for (zip_uint64_t i = 0; i < zip_uint64_t(count); ++i) {
        const char* name = zip_get_name(archive.get(), i, 0);
        if (!name)
            fail(zip_strerror(archive.get()));
        if (std::string_view(name).ends_with('/'))
            continue; // a folder
        entries.push_back({name, unpack(archive.get(), i, mostBytes)});
        mostBytes -= entries.back().bytes.size();
    }
    return entries;
}
