// What reports tell about the machine and the browser.
#pragma once

struct SystemInfo {
    /// Of the graphics.
    static std::string getDriverInfo();

    // "Not available" without a web page around the game
    static std::string getUserAgentString();
    static std::string getBrowserName();
    static std::string getBrowserVersion();

    /// Whether the runtime shows compressed textures: from version 11.4 on.
    static bool canUseAtfTextures();
};
