// What every program of ours can be told when it starts.
#pragma once

/// Whose player the program is made for. It decides what the game does, not where it runs.
enum class Edition {
    google,
    amazon,
    ios,
    canvas, // within a web page of the social network
    standalone, // the developers' own
};

struct StartOptions {
    Edition edition = Edition::google;
    std::string device = "phone";
    std::string host; // address of the local host
    std::string deploymentFile; // names other servers than the local host; may be empty
    std::string dataFolder; // everything that stays between runs, with a slash at the end
    int width = 0, height = 0; // of the window; 0 for as large as suits
    bool fullScreen = false;
    bool verbose = false;
    bool wantsHelp = false;
    std::vector<std::string> launch;
    /// What the program itself must read.
    std::vector<char*> rest;

    static const char* const help;
};

/// Throws std::runtime_error for a value that makes no sense.
StartOptions readStartOptions(std::span<char* const> arguments);

/// A handset's game can be deactivated, and keeps its player in the encrypted store.
inline bool isHandset(Edition edition)
{
    return edition == Edition::google || edition == Edition::amazon || edition == Edition::ios;
}
