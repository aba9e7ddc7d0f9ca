// What is fixed when the game is built: switches, limits, and texts that several places show.
#pragma once

struct Constants {
    static bool isAmazonBuild();
    /// The developers' own program, which stands alone.
    static bool isLocalBuild();

    /// Traces of the command framework.
    static constexpr bool ICOMMAND_LOG_ENABLED = false;

    static constexpr std::string_view CANVAS_VERSION = "1.10.0";

    /// The screen that is assumed until there is a stage.
    static constexpr double STAGE_START_WIDTH = 1280;
    static constexpr double STAGE_START_HEIGHT = 720;
};
