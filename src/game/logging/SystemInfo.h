// System and browser details for error reports.
#pragma once

struct SystemInfo {
    /// Describes the graphics driver.
    static std::string getDriverInfo();

    // These return "Not available" outside a web page.
    static std::string getUserAgentString();
    static std::string getBrowserName();
    static std::string getBrowserVersion();

    /// Whether the platform supports ATF, a format for compressed textures. It does from Device::version 11.4 on.
    static bool canUseAtfTextures();
};
