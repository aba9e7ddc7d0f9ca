// System and browser details for error reports.
#pragma once

struct SystemInfo {
    /// Describes the graphics driver.
    static std::string getDriverInfo();

    // These return "Not available" outside a web page.
    static std::string getUserAgentString();
    static std::string getBrowserName();
    static std::string getBrowserVersion();

    /// Whether the game can use compressed textures in the ATF format. It can if the version number in Device::version
    /// is 11.4 or higher.
    static bool canUseAtfTextures();
};
