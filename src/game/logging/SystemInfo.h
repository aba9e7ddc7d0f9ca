// System and browser details for error reports.
#pragma once

struct SystemInfo {
    /// Describes the graphics driver.
    static std::string getDriverInfo();

    // These return "Not available" outside a web page.
    static std::string getUserAgentString();
    static std::string getBrowserName();
    static std::string getBrowserVersion();

    /// Whether Device::version is 11.4 or later. Such platforms support ATF, a format for compressed textures.
    static bool canUseAtfTextures();
};
