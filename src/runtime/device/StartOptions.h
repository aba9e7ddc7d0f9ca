// The command-line options shared by the client, the gallery and the playthrough.
#pragma once

/// The platform that the game behaves as, regardless of where it actually runs.
enum class Edition {
    google,
    amazon,
    ios,
    canvas, // embedded in a web page of the social network
    standalone, // the developer build
};

struct StartOptions {
    Edition edition = Edition::google;
    std::string device = "phone"; // the mobile device to emulate: phone, tablet, notch or small
    std::string host; // IP address of the local server (bingo_host); empty for 127.0.0.1
    std::string deploymentFile; // optional file that configures servers to use instead of the local one
    std::string dataFolder; // for persistent data; readStartOptions() adds the default and a trailing slash
    int width = 0, height = 0; // window size; 0 picks a default
    bool fullScreen = false;
    bool verbose = false; // also prints the runtime's log lines of the levels INFO, DEBUG and FINER
    bool showHelp = false;
    /// The launch links: one element for each --launch option, such as "offer_ref=NAME&af_channel=friends". A web page
    /// gets them as its own parameters.
    std::vector<std::string> launch;
    /// The remaining arguments, for the program to parse.
    std::vector<char*> rest;

    static const char* const help;
};

/// Throws std::runtime_error for an invalid value.
StartOptions readStartOptions(std::span<char* const> arguments);

/// Returns true for the editions that run on mobile devices. Only these can be sent to the background.
inline bool isMobileEdition(Edition edition)
{
    return edition == Edition::google || edition == Edition::amazon || edition == Edition::ios;
}
