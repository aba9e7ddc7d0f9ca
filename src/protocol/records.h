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

/// What the counters of a player update add up to. The server refuses an update whose `check_sum` is another.
std::uint32_t checkSum(const PlayerMessage& player);

}
