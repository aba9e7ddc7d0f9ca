// The path and version of one file on the content host.
#pragma once

struct AssetIndexEntry {
    AssetIndexEntry() = default;
    /// A slash is always appended to a non-empty `folder`.
    AssetIndexEntry(
        std::string path, std::int32_t size = 0, std::int32_t timestamp = 0, const std::string& folder = "")
        : cdnPath(folder.empty() ? "" : folder + "/"), path(std::move(path)), timestamp(timestamp), size(size)
    {
    }

    std::string cdnPath; // the folder on the content host, with a slash; empty for the default one
    std::string path; // the file's path within that folder
    std::int32_t timestamp = 0; // identifies the version
    std::int32_t size = 0;

    bool isValid() const { return !path.empty() && timestamp > 0; }
    /// Whether both entries are the same version of a file. Does not compare the paths.
    bool sameTo(const AssetIndexEntry& other) const { return timestamp == other.timestamp; }
};
