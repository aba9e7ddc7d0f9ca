// Stores what clients report: analytics events, logs and social posts.
#pragma once

namespace host {

class Reports {
public:
    explicit Reports(std::string folder);

    /// Appends `text` as one line to the file KIND.txt in the folder. `kind` is "events" or "log", for example. A file
    /// that has grown large is first renamed to KIND.old.txt, which replaces the previous one.
    void add(const std::string& kind, std::string_view text);
    /// Returns the latest lines added for a kind, at most 1000, oldest first.
    const std::vector<std::string>& of(const std::string& kind) { return kept_[kind]; }

private:
    std::string folder_;
    std::map<std::string, std::vector<std::string>> kept_;
};

}
