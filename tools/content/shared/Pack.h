// The output folder of the content builders.
#pragma once
#include <filesystem>
#include <mutex>
#include <string>
#include <vector>

/// Returns the files in the folder and its subfolders that have this extension, such as ".svg". An empty extension
/// stands for all files. The files are sorted, so that builds are reproducible.
std::vector<std::filesystem::path> filesUnder(
    const std::filesystem::path& folder, const std::string& extension);

std::string readFile(const std::filesystem::path& file);

/// Thread-safe.
class Pack {
public:
    explicit Pack(std::filesystem::path folder) : folder_(std::move(folder)) { }

    const std::filesystem::path& folder() const { return folder_; }

    /// Returns a path next to the pack, for files that the game doesn't read.
    std::filesystem::path beside(const std::string& name) const;

    /// Writes a file, whose path is relative to folder(). Throws std::runtime_error if writing fails.
    void write(const std::filesystem::path& file, const std::string& bytes);

    /// Deletes the files in these folders that this run has not written.
    void removeLeftovers(const std::vector<std::string>& folders);

    /// Writes the asset index, one "folder;path;size;timestamp" line per file. The first field is left empty, which
    /// means the host's default folder. The last field is a hash of the file's content instead of a time.
    void writeIndex();

private:
    std::filesystem::path folder_;
    std::mutex mutex_;
    std::vector<std::filesystem::path> written_;
};

/// Builds a reproducible zip archive from pairs of a file name and the file's content. Entries keep their order.
std::string zip(const std::vector<std::pair<std::string, std::string>>& files, bool compress);
