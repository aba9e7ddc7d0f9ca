// Generated leaderboard updates for debugging and the gallery.
#pragma once

/// Each call returns the next scenario, such as a player who rises by one rank. After the last scenario, the first one
/// follows.
protocol::LiveEventScoreUpdateOkMessage nextDebugLeaderboard();
/// Returns a scenario by name, such as "createDebugOnePositionChangeUp". Throws std::out_of_range for an unknown name.
protocol::LiveEventScoreUpdateOkMessage debugLeaderboard(std::string_view name);

/// Options for createDebugData(), which generates two parts of a leaderboard: an old one from before the round, and a
/// new one from after it. Each part has consecutive ranks and contains the player.
struct DebugNeighbours {
    int neighborsTotalCount = 60; // the entries of both parts together, including the player's
    int minRank = 50, minOldRank = 50; // the first rank in the new and in the old part
    int randomizeRank = 200; // a random number below this is added to each of the two ranks above
    bool isTopPlayer = false; // the player is the first entry of the new part, not a middle one
};

/// Generates an update with random neighbours of the player.
protocol::LiveEventScoreUpdateOkMessage createDebugData(const DebugNeighbours& neighbours = {});
