// For developers: moves on the leaderboard that nobody has made.
#pragma once

/// All sorts of them in turn, also for the gallery.
protocol::LiveEventScoreUpdateOkMessage nextDebugLeaderboard();
/// By its name, such as "createDebugOnePositionChangeUp". Throws std::out_of_range for another.
protocol::LiveEventScoreUpdateOkMessage debugLeaderboard(std::string_view name);

/// How the neighbours of a made up move stand. Their ranks follow each other.
struct DebugNeighbours {
    int neighborsTotalCount = 60;
    int minRank = 50, minOldRank = 50; // of the first neighbour
    int randomizeRank = 200; // both begin later by up to so many
    bool isTopPlayer = false; // the player is the first of all
};

protocol::LiveEventScoreUpdateOkMessage createDebugData(const DebugNeighbours& neighbours = {});
