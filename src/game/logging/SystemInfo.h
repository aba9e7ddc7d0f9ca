// System and browser details for error reports.
#pragma once

struct SystemInfo {
    /// Describes the graphics driver.
    static std::string getDriverInfo();

    // These return "Not available" outside a web page.
    static std::string getUserAgentString();
    static std::string getBrowserName();
    static std::string getBrowserVersion();

    /// Whether compressed textures in the ATF format are supported, judging by the runtime version in Device::version.
    static bool canUseAtfTextures();
};
