// Collects the errors and notes of a tool that builds the game's content. Errors fail the build. Notes are for artists.
// The first word of a note is its kind: "missing" (a placeholder was used), "size" (the game expects another size),
// "unknown" (usually a typo in a name) or "sound" (a measurement is out of bounds).
#pragma once
#include <filesystem>
#include <functional>
#include <mutex>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

/// An error in the content sources. Its message starts with "file:line: ".
struct SourceError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Thread-safe.
class Report {
public:
    void error(const std::string& what) { add(errors_, what); }
    void note(const std::string& what) { add(notes_, what); }

    /// Runs the jobs on all cores and records their errors.
    void runAll(const std::vector<std::function<void()>>& work);

    /// Writes the sorted notes, prints the errors and returns the exit code.
    int finish(const std::filesystem::path& notes) const;

private:
    void add(std::set<std::string>& lines, const std::string& what);

    std::mutex mutex_;
    std::set<std::string> errors_, notes_;
};
