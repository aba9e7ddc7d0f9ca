// Generated leaderboard updates for debugging and the gallery.
#pragma once

/// Each call returns the next scenario, such as a player who rises by one rank. After the last scenario, the first one
/// follows.
protocol::LiveEventScoreUpdateOkMessage nextDebugLeaderboard();
/// Returns a scenario by name, such as "createDebugOnePositionChangeUp". Throws std::out_of_range for an unknown name.
protocol::LiveEventScoreUpdateOkMessage debugLeaderboard(std::string_view name);

/// Options for generating the player's neighbours: the leaderboard's other entries, with consecutive ranks.
struct DebugNeighbours {
    int neighborsTotalCount = 60;
    int minRank = 50, minOldRank = 50; // the first neighbour's rank after and before the round
    int randomizeRank = 200; // each of the two ranks above is raised by a random number below this
    bool isTopPlayer = false; // the player ranks first
};

protocol::LiveEventScoreUpdateOkMessage createDebugData(const DebugNeighbours& neighbours = {});
