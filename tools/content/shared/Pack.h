// The folder that the game reads its content from.
#pragma once
#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <vector>

/// Sorted, so that every build meets them in the same order.
std::vector<std::filesystem::path> filesUnder(
    const std::filesystem::path& folder, const std::string& extension);

std::string readFile(const std::filesystem::path& file);

/// All threads may write to it.
class Pack {
public:
    explicit Pack(std::filesystem::path folder) : folder_(std::move(folder)) { }

    const std::filesystem::path& folder() const { return folder_; }

    /// A file beside the pack, for what the game does not read.
    std::filesystem::path beside(const std::string& name) const;

    /// Throws std::runtime_error when the disk does not take it.
    void write(const std::filesystem::path& file, const std::string& bytes);

    /// Removes from these folders what this run has not written: it is no longer part of the game.
    void removeLeftovers(const std::vector<std::string>& folders);

    /// The list by which the game knows the version of each file: "folder;path;size;timestamp".
    /// The folder is empty, which is the host's usual one; the timestamp depends on the bytes only.
    void writeIndex();

private:
    std::filesystem::path folder_;
    std::mutex mutex_;
    std::vector<std::filesystem::path> written_;
};

/// A zip archive that is the same bytes on every build. Entries keep their order.
std::string zip(const std::vector<std::pair<std::string, std::string>>& files, bool compress);
