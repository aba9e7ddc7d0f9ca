// Stores what clients report: analytics events, logs and social posts.
#pragma once

namespace host {

class Reports {
public:
    explicit Reports(std::string folder);

    /// Keeps one line in memory and appends it to the file KIND.txt in the folder. `kind` is "events" or "log", for
    /// example.
    void add(const std::string& kind, std::string_view text);
    /// Returns the most recent reports of a kind, oldest first.
    const std::vector<std::string>& of(const std::string& kind) { return kept_[kind]; }

private:
    std::string folder_;
    std::map<std::string, std::vector<std::string>> kept_;
};

}
