// What a builder has to say at the end. Errors fail the build; notes are for whoever draws or composes next:
// "missing" (a stand-in was made), "size" (the game counts on another one), "unknown" (mostly a slip in a name),
// "sound" (a measure out of bounds).
#pragma once
#include <filesystem>
#include <functional>
#include <mutex>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

/// A mistake in the sources. Its text begins with "file:line: ".
struct SourceError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// All threads may add to it.
class Report {
public:
    void error(const std::string& what) { add(errors_, what); }
    void note(const std::string& what) { add(notes_, what); }

    /// Does the work on all cores, and takes down what goes wrong.
    void runAll(const std::vector<std::function<void()>>& work);

    /// Writes the notes, sorted, a line each, and prints the errors. Gives what the program returns.
    int finish(const std::filesystem::path& notes) const;

private:
    void add(std::set<std::string>& lines, const std::string& what);

    std::mutex mutex_;
    std::set<std::string> errors_, notes_;
};
