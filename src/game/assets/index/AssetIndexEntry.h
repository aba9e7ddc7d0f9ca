// One file on the content host, and which version of it is there.
#pragma once

struct AssetIndexEntry {
    AssetIndexEntry() = default;
    /// A folder gets a slash at its end, whatever it ends with.
    AssetIndexEntry(
        std::string path, std::int32_t size = 0, std::int32_t timestamp = 0, const std::string& folder = "")
        : cdnPath(folder.empty() ? "" : folder + "/"), path(std::move(path)), timestamp(timestamp), size(size)
    {
    }

    std::string cdnPath; // below the folder of all content; empty for the usual one
    std::string path;
    std::int32_t timestamp = 0;
    std::int32_t size = 0;

    bool isValid() const { return !path.empty() && timestamp > 0; }
    bool sameTo(const AssetIndexEntry& other) const { return timestamp == other.timestamp; }
};
