#include "Pack.h"

#include <algorithm>
#include <cstdint>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <zip.h>
#include <zlib.h>

namespace fs = std::filesystem;

std::vector<fs::path> filesUnder(const fs::path& folder, const std::string& extension)
{
    std::vector<fs::path> files;
    if (fs::exists(folder))
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file() && (extension.empty() || entry.path().extension() == extension))
                files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

std::string readFile(const fs::path& file)
{
    std::ifstream in(file, std::ios::binary);
    if (!in)
        throw std::runtime_error("Cannot open " + file.string());
    std::ostringstream bytes;
    bytes << in.rdbuf();
    return std::move(bytes).str();
}

fs::path Pack::beside(const std::string& name) const
{
    return fs::absolute(folder_).parent_path() / name;
}

void Pack::write(const fs::path& file, const std::string& bytes)
{
    const fs::path target = folder_ / file;
    {
        std::lock_guard lock(mutex_);
        written_.push_back(file);
        fs::create_directories(target.parent_path());
    }
    std::error_code unknown;
    if (fs::file_size(target, unknown) == bytes.size() && readFile(target) == bytes)
        return;
    std::ofstream out(target, std::ios::binary);
    if (!out.write(bytes.data(), std::streamsize(bytes.size())).flush())
        throw std::runtime_error("Cannot write " + target.string());
}

void Pack::removeLeftovers(const std::vector<std::string>& folders)
{
    std::ranges::sort(written_);
    for (const std::string& folder : folders)
        for (const fs::path& file : filesUnder(folder_ / folder, ""))
            if (!std::ranges::binary_search(written_, fs::relative(file, folder_)))
                fs::remove(file);
}

void Pack::writeIndex()
{
    std::string index;
    for (const char* folder : {"480", "720", "backgrounds", "fonts", "particles", "sounds"})
        for (const fs::path& file : filesUnder(folder_ / folder, "")) {
            if (std::string_view(folder) == "fonts" && !file.filename().string().starts_with("SharkLatin"))
                continue; // fonts ship with the program
            const std::string bytes = readFile(file);
            const auto sum = crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), uInt(bytes.size()));
            index += ";" + fs::relative(file, folder_).generic_string() + ";" + std::to_string(bytes.size())
                + ";" + std::to_string(std::max<std::uint32_t>(1, std::uint32_t(sum) & INT32_MAX)) + "\n";
        }
    write("assetIndex.txt", index);
}

std::string zip(const std::vector<std::pair<std::string, std::string>>& files, bool compress)
{
    zip_source_t* buffer = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    zip_source_keep(buffer);
    zip_t* archive = zip_open_from_source(buffer, ZIP_TRUNCATE, nullptr);
    for (const auto& [name, bytes] : files) {
        const zip_int64_t entry = zip_file_add(archive, name.c_str(),
            zip_source_buffer(archive, bytes.data(), bytes.size(), 0), ZIP_FL_ENC_UTF_8);
        if (entry < 0)
            throw std::runtime_error("Cannot pack " + name);
        constexpr zip_uint16_t newYear2000 = 20 << 9 | 1 << 5 | 1;
        zip_file_set_dostime(archive, zip_uint64_t(entry), 0, newYear2000, 0);
        zip_set_file_compression(archive, zip_uint64_t(entry), compress ? ZIP_CM_DEFLATE : ZIP_CM_STORE, 0);
    }
    if (zip_close(archive) != 0)
        throw std::runtime_error("Cannot pack an archive");
    std::string result;
    zip_stat_t size;
    if (zip_source_open(buffer) == 0 && zip_source_stat(buffer, &size) == 0) {
        result.resize(size.size);
        zip_source_read(buffer, result.data(), result.size());
        zip_source_close(buffer);
    }
    zip_source_free(buffer);
    return result;
}
