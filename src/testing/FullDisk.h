// Makes writing to the game's data folder fail for a while, as on a full disk.
#pragma once
#include "runtime/core/Object.h"

#include <filesystem>
#include <unistd.h>

/// The files stay readable. The game writes each file under a temporary name first, and a folder of that name is in the
/// way until this object is destroyed. Files that don't exist yet can still be created.
class FullDisk {
public:
    explicit FullDisk(const std::string& dataFolder)
    {
        const std::string process = std::to_string(getpid());
        for (const char* draft : {"cache/.draft", "cache/.draft-now"})
            block(dataFolder + draft + process);
        std::vector<std::string> files;
        for (const auto& entry : std::filesystem::directory_iterator(dataFolder))
            if (entry.is_regular_file())
                files.push_back(entry.path());
        for (const std::string& file : files)
            block(file + ".new" + process);
    }

    ~FullDisk()
    {
        for (const std::string& folder : folders_)
            std::filesystem::remove(folder);
    }

    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    void block(const std::string& folder)
    {
        std::filesystem::create_directories(folder);
        folders_.push_back(folder);
    }

    std::vector<std::string> folders_;
};
