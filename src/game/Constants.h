// What is fixed when the game is built: switches, limits, and texts that several places show.
#pragma once

struct Constants {
    /// Traces of the command framework.
    static constexpr bool ICOMMAND_LOG_ENABLED = false;
};
