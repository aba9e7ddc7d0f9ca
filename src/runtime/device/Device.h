// What the game is told about the machine that it runs on. A handset is made up, the rest is true.
#pragma once
#include "runtime/device/StartOptions.h"

struct Device {
    /// Throws std::runtime_error for a device that is none of phone, tablet and notch.
    explicit Device(Edition edition = Edition::google, const std::string& name = "phone");
    explicit Device(const StartOptions& options);

    Edition edition;
    /// Its first three letters are "AND" or "IOS" on handsets; then come the numbers of the version.
    std::string version;
    /// Kind of host: "Handset", "Page" or "StandAlone".
    std::string playerType;
    std::string model;
    std::string manufacturer = "Linux";
    std::string systemName, systemVersion;
    std::string system; // as one text, with what else there is to say
    std::string processor;
    std::string driver = "not initialised"; // of the graphics, once there is a picture
    /// Of the screen, in pixels. On the web and for developers there is only the window: 0.
    int screenWidth = 0, screenHeight = 0;
    double dotsPerInch = 96;

    /// Address of the local host.
    std::string host;
    /// Everything that stays between runs, with a slash at the end. A program that says nothing, such as a test, has
    /// one of its own that nobody finds again.
    std::string dataFolder;
    /// Creates the data folder. Throws std::runtime_error with advice for the player if it cannot be used.
    void requireDataFolder() const;
    /// Links that called the game, or what a web page tells it: "offer_ref=NAME&more=1".
    std::vector<std::string> launch;
    /// The parts of these that have a name.
    std::map<std::string, std::string> parameters() const;

    /// Whether the program was built to find errors.
    static bool debug();
    /// In bytes.
    static std::int64_t memoryInUse();
};

/// Set by the program when it starts, and by tests that need another.
extern Device device;
