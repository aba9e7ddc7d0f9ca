#include "Report.h"

#include "parallel.h"

#include <cstdio>
#include <fstream>

void Report::runAll(const std::vector<std::function<void()>>& work)
{
    parallel(work.size(), [&](std::size_t i) {
        try {
            work[i]();
        } catch (const std::exception& problem) {
            error(problem.what());
        }
    });
}

int Report::finish(const std::filesystem::path& notes) const
{
    std::ofstream out(notes);
    for (const std::string& note : notes_)
        out << note << '\n';
    for (const std::string& error : errors_)
        std::fprintf(stderr, "%s\n", error.c_str());
    return errors_.empty() ? 0 : 1;
}

void Report::add(std::set<std::string>& lines, const std::string& what)
{
    std::lock_guard lock(mutex_);
    lines.insert(what);
}
