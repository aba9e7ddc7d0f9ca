// Rules that belong to the records themselves, for the client and the server alike.
#pragma once

namespace protocol {

/// A row's weight as it counts in a sum or a draw. A weight that is missing (it reads as not-a-number) or negative
/// has no share, and does not spoil those of the other rows.
double share(double weight);

/// The social network's id of a player; empty for one who has none, which the server may also write as "0".
std::string socialId(const PlayerMessage& player);

/// Computer players have a picture of their own but no social network.
bool isBot(const PlayerMessage& player);

/// The numbers that client and server must agree on. The defaults are those of the local host.
struct CheckSumKey {
    std::uint32_t seed = 40487;
    std::vector<std::uint32_t> moduli{97, 1009, 10007, 1000003};
};

/// The integrity value of a player update. The server refuses an update whose `check_sum` differs.
std::uint32_t checkSum(const PlayerMessage& player, const CheckSumKey& key = {});

}
