// Zip archives in memory.
#pragma once

struct ZipEntry {
    std::string name; // with its folders, as the archive has it: no safe path yet
    std::string bytes;
};

/// The files of the archive. Throws std::runtime_error when it is damaged or unpacks to more than `mostBytes`.
std::vector<ZipEntry> readZip(std::string_view archive, std::size_t mostBytes = 256 << 20);
std::string writeZip(const std::vector<ZipEntry>& entries);
