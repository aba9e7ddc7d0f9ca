#include "runtime/device/playerFiles.h"

#include "runtime/core/log.h"
#include "runtime/core/numbers.h"
#include "runtime/device/Program.h"
#include "runtime/device/Sheet.h"
#include "runtime/storage/files.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {

std::string downloads()
{
    const char* home = std::getenv("HOME");
    if (!home)
        return "./";
    // The folder's name is localized: XDG_DOWNLOAD_DIR="$HOME/Downloads"
    std::ifstream names(std::string(home) + "/.config/user-dirs.dirs");
    constexpr std::string_view key = "XDG_DOWNLOAD_DIR=\"$HOME/";
    for (std::string line; std::getline(names, line);)
        if (line.starts_with(key) && line.ends_with('"'))
            return home + line.substr(key.size() - 1, line.size() - key.size()) + "/";
    const std::string fallback = std::string(home) + "/Downloads/";
    return fs::is_directory(fallback) ? fallback : std::string(home) + "/";
}

// Returns "log.html", or "log (2).html" if that exists.
std::string freePath(const std::string& name)
{
    fs::path path = playerFolder + fs::path(name).filename().string();
    const std::string stem = path.stem(), ending = path.extension();
    std::error_code unreadable;
    for (int i = 2; fs::exists(path, unreadable); ++i)
        path.replace_filename(stem + " (" + std::to_string(i) + ")" + ending);
    return path;
}

void save(const std::string& path, std::string_view bytes)
{
    fs::create_directories(fs::path(path).parent_path());
    writeFile(path, bytes);
    logLine("Saved " + path, "INFO");
}

/// Calls `save`, which returns the file's path, then `saved`. Tells the player if saving fails.
void saveOrNotify(const std::function<std::string()>& save, const Callback<const std::string&>& saved)
{
    std::string path;
    try {
        path = save();
    } catch (const std::runtime_error& error) {
        return Sheet::notify("Cannot save the file", error.what());
    }
    saved(path);
}

std::vector<std::string> lines(const std::string& text)
{
    std::vector<std::string> all = split(text, '\n');
    std::erase(all, "");
    return all;
}

std::vector<std::string> matchingFiles(const std::string& patterns)
{
    std::vector<std::pair<fs::file_time_type, std::string>> found;
    std::error_code none;
    for (const auto& entry : fs::directory_iterator(playerFolder, none))
        for (const std::string& pattern : split(patterns, ';'))
            if (entry.is_regular_file() && entry.path().string().ends_with(pattern.substr(1)))
                found.emplace_back(entry.last_write_time(), entry.path());
    std::ranges::sort(found, std::greater());
    std::vector<std::string> paths;
    for (const auto& [time, path] : found)
        paths.push_back(path);
    return paths;
}

}

std::string playerFolder = downloads();

std::string saveToPlayerFolder(const std::string& name, std::string_view bytes)
{
    const std::string path = freePath(name);
    save(path, bytes);
    return path;
}

void saveFileAs(const std::string& name, std::string bytes, Callback<const std::string&> saved)
{
    const std::vector<std::string> dialog{
        "zenity", "--file-selection", "--save", "--confirm-overwrite", "--filename=" + freePath(name)};
    const bool dialogShown = startProgram(dialog, always([bytes, saved](const ProgramOutput& answer) {
        if (!answer || lines(*answer).empty())
            return;
        saveOrNotify([&, path = lines(*answer).front()] {
            save(path, bytes);
            return path;
        }, saved);
    }));
    if (!dialogShown)
        saveOrNotify([&] { return saveToPlayerFolder(name, bytes); }, saved);
}

void chooseFiles(const std::string& kind, const std::string& patterns, bool several,
    Callback<const std::vector<std::string>&> chosen)
{
    std::string filter = patterns;
    std::ranges::replace(filter, ';', ' ');
    std::vector<std::string> dialog{"zenity", "--file-selection", "--filename=" + playerFolder,
        "--separator=\n", "--file-filter=" + kind + " | " + filter};
    if (several)
        dialog.emplace_back("--multiple");
    const auto onAnswer = always([chosen](const ProgramOutput& answer) {
        if (answer && !lines(*answer).empty())
            chosen(lines(*answer));
    });
    if (startProgram(dialog, onAnswer))
        return;
    std::vector<std::string> paths = matchingFiles(patterns);
    if (!several && paths.size() > 1)
        paths.resize(1);
    if (!paths.empty())
        chosen(paths);
}
