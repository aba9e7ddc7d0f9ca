// System and browser details for error reports.
#pragma once

struct SystemInfo {
    /// Describes the graphics driver.
    static std::string getDriverInfo();

    // These return "Not available" outside a web page.
    static std::string getUserAgentString();
    static std::string getBrowserName();
    static std::string getBrowserVersion();

    /// Whether the runtime supports ATF, a format for compressed textures (version 11.4 or later).
    static bool canUseAtfTextures();
};
