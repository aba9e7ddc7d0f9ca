// What clients tell about themselves: analytics events, logs, posts. Kept for whoever wants to look.
#pragma once

namespace host {

class Reports {
public:
    explicit Reports(std::string folder);

    /// One line, also appended to the file KIND.txt.
    void add(const std::string& kind, std::string_view text);
    /// The latest of that kind, oldest first.
    const std::vector<std::string>& of(const std::string& kind) { return kept_[kind]; }

private:
    std::string folder_;
    std::map<std::string, std::vector<std::string>> kept_;
};

}
