// What the builder has to say at the end. Errors fail the build; notes are for whoever draws next:
// "missing" (a stand-in was made), "size" (the game counts on another one), "unknown" (mostly a slip in a name),
// "sound" (a measure out of bounds).
#pragma once
#include <mutex>
#include <set>
#include <string>

/// All threads may add to it.
class Report {
public:
    void error(const std::string& what) { add(errors_, what); }
    void note(const std::string& what) { add(notes_, what); }

    /// Sorted, a line each.
    const std::set<std::string>& errors() const { return errors_; }
    const std::set<std::string>& notes() const { return notes_; }

private:
    void add(std::set<std::string>& lines, const std::string& what)
    {
        std::lock_guard lock(mutex_);
        lines.insert(what);
    }

    std::mutex mutex_;
    std::set<std::string> errors_, notes_;
};
