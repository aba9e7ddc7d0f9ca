#include "game/features/results/debugLeaderboards.h"

#include "game/models/Player.h"
#include "game/net/ConnectionManager.h"
#include "runtime/core/random.h"

namespace {

using Position = protocol::LiveEventLeaderboardPositionMessage;
using ScoreUpdate = protocol::LiveEventScoreUpdateOkMessage;

struct Place {
    int rank, score;
};

struct Move {
    std::string_view name;
    Place old, current;
    std::vector<Place> currentNeighbours, oldNeighbours;
    std::string oldName = "Debug player", currentName = "Debug player", oldNeighbourName = "Debug guest";
};

std::vector<Move> fixedMoves()
{
    return {
        {"createDebugNoChangePositionFirstPlace", {0, 11}, {0, 12}, {{1, 9}, {2, 9}}, {{2, 8}}},
        {"createDebugNoChangePositionMiddlePlace", {4, 11}, {4, 12}, {{0, 9}, {1, 9}, {2, 9}, {3, 9}},
            {{5, 9}, {6, 9}, {7, 9}, {8, 9}}},
        {"createDebugNoChangePositionLastPlace", {4, 11}, {4, 12}, {{0, 9}, {1, 9}, {2, 9}, {3, 9}}, {}},
        {"createDebugOnePositionChangeUp", {1, 11}, {0, 12}, {{1, 9}}, {{2, 8}}},
        {"createDebugOnePositionChangeUp1", {4, 11}, {3, 12}, {{1, 9}, {2, 9}, {4, 9}, {5, 9}},
            {{6, 8}, {7, 8}}},
        {"createDebugOnePositionChangeUp2", {2, 11}, {1, 12}, {{0, 9}, {2, 9}}, {{1, 8}}},
        {"createDebugOnePositionChangeDown", {0, 11}, {1, 12}, {{2, 9}, {0, 8}}, {{0, 8}}},
        {"createDebugOnePositionChangeDown1", {3, 12}, {4, 11}, {{1, 9}, {2, 9}, {3, 9}, {4, 9}, {5, 9}},
            {{6, 8}, {7, 8}}},
        {"createDebugOnePositionChangeDown2", {1, 11}, {2, 12}, {{0, 9}, {1, 9}}, {{1, 8}}},
        {"createDebugTwoPositionChangeUp", {2, 11}, {0, 12}, {{1, 9}, {3, 9}, {4, 9}}, {{2, 8}}},
        {"createDebugOnePositionChangeDown3", {180, 0}, {180, 120},
            {{178, 210}, {179, 190}, {181, 0}, {182, 0}}, {{179, 190}, {181, 0}}, "My old player",
            "My new player", "Old guest"},
    };
}

constexpr std::array neighbourhoods{
    DebugNeighbours{},
    DebugNeighbours{.neighborsTotalCount = 10, .minRank = 1, .minOldRank = 1, .randomizeRank = 0},
    DebugNeighbours{.neighborsTotalCount = 10, .minRank = 1, .minOldRank = 4, .randomizeRank = 0},
    DebugNeighbours{.neighborsTotalCount = 10, .minRank = 1, .minOldRank = 15, .randomizeRank = 0},
    DebugNeighbours{.neighborsTotalCount = 10, .minRank = 1, .minOldRank = 30, .isTopPlayer = true},
    DebugNeighbours{.neighborsTotalCount = 20, .minRank = 10, .minOldRank = 28, .randomizeRank = 0},
    DebugNeighbours{.neighborsTotalCount = 20, .minRank = 10, .minOldRank = 45, .randomizeRank = 0},
    DebugNeighbours{.neighborsTotalCount = 20, .minRank = 10, .minOldRank = 70, .randomizeRank = 0},
    DebugNeighbours{.neighborsTotalCount = 20, .minRank = 10, .minOldRank = 400},
    DebugNeighbours{.neighborsTotalCount = 10, .minRank = 6, .minOldRank = 3, .randomizeRank = 0},
    DebugNeighbours{.neighborsTotalCount = 20, .minRank = 40, .minOldRank = 10, .randomizeRank = 0},
    DebugNeighbours{.neighborsTotalCount = 20, .minRank = 400, .minOldRank = 10},
    DebugNeighbours{.minRank = 1, .minOldRank = 1, .randomizeRank = 3000},
};

Position position(Place place, const std::string& firstName)
{
    Position position;
    position.mutable_player()->set_first_name(firstName);
    position.set_live_event_rank(std::uint32_t(place.rank));
    position.set_live_event_score(std::uint64_t(place.score));
    return position;
}

ScoreUpdate updateOf(const Move& move)
{
    ScoreUpdate update;
    *update.mutable_old_position() = position(move.old, move.oldName);
    *update.mutable_current_position() = position(move.current, move.currentName);
    for (const Place& place : move.currentNeighbours)
        *update.add_current_neighbours() = position(place, "Debug guest" + std::to_string(place.rank));
    for (const Place& place : move.oldNeighbours)
        *update.add_old_neighbours() = position(place, move.oldNeighbourName + std::to_string(place.rank));
    return update;
}

std::string base36(int id)
{
    std::string name;
    for (int number = id; number > 0; number /= 36)
        name.insert(name.begin(), "0123456789abcdefghijklmnopqrstuvwxyz"[number % 36]);
    return name;
}

/// Generates `count` consecutive positions. Returns the player's and adds the others to `neighbours`.
Position neighbourhood(
    int count, int first, int playerIndex, google::protobuf::RepeatedPtrField<Position>& neighbours)
{
    const int highest = (first + 1) * 200;
    Position player;
    for (int i = 0; i < count; ++i) {
        const Place place{first + i, highest - i * (highest / count)};
        if (i != playerIndex) {
            const int id = randomIndex(2147483647);
            Position& neighbour = *neighbours.Add() = position(place, base36(id));
            neighbour.mutable_player()->set_player_id(std::uint64_t(id));
            continue;
        }
        player = position(place, Player::current()->fullName());
        player.mutable_player()->MergeFrom(
            ConnectionManager::createPlayerMessageFromPlayer(*Player::current()));
    }
    return player;
}

}

ScoreUpdate createDebugData(const DebugNeighbours& neighbours)
{
    const int count = neighbours.neighborsTotalCount / 2, middle = neighbours.neighborsTotalCount / 4;
    const auto first = [&](int least) { return int(least + randomDouble() * neighbours.randomizeRank); };
    ScoreUpdate update;
    *update.mutable_current_position() = neighbourhood(count, first(neighbours.minRank),
        neighbours.isTopPlayer ? 0 : middle, *update.mutable_current_neighbours());
    *update.mutable_old_position() =
        neighbourhood(count, first(neighbours.minOldRank), middle, *update.mutable_old_neighbours());
    return update;
}

ScoreUpdate debugLeaderboard(std::string_view name)
{
    const std::vector<Move> moves = fixedMoves();
    const auto found = std::ranges::find(moves, name, &Move::name);
    if (found == moves.end())
        throw std::out_of_range("Unknown debug leaderboard " + std::string(name));
    return updateOf(*found);
}

ScoreUpdate nextDebugLeaderboard()
{
    static std::size_t next = 0;
    const std::vector<Move> moves = fixedMoves();
    const std::size_t index = next++ % (moves.size() + neighbourhoods.size());
    return index < moves.size() ? updateOf(moves[index])
                                : createDebugData(neighbourhoods[index - moves.size()]);
}
