// Rules about protocol records that the client and the server share.
#pragma once

namespace protocol {

/// Checks the weight of an entry in a weighted random choice. Returns `weight`, or 0 if it is negative, infinite or
/// NaN.
double validWeight(double weight);

/// Returns the player's social network id, or an empty string. The server may send "0" for none.
std::string socialId(const PlayerMessage& player);

/// Bots have an avatar but no social network id.
bool isBot(const PlayerMessage& player);

/// The parameters of checkSum(), which must be the same on client and server. The defaults are those of the
/// local host.
struct CheckSumKey {
    std::uint32_t seed = 40487;
    std::vector<std::uint32_t> moduli{97, 1009, 10007, 1000003};
};

/// The integrity value of a player update. The server refuses an update whose `check_sum` differs.
std::uint32_t checkSum(const PlayerMessage& player, const CheckSumKey& key = {});

}
