/*
 * Computes its results from the arguments alone; isBot() relies on socialId(), so an id of "0"
 * makes no difference to it.
 */
#include "protocol/records.h"

double protocol::validWeight(double weight)
{
    return std::isfinite(weight) && weight > 0 ? weight : 0;
}

std::string protocol::socialId(const PlayerMessage& player)
{
    return player.facebook_id_string() == "0" ? "" : player.facebook_id_string();
}

bool protocol::isBot(const PlayerMessage& player)
{
    return !player.avatar().empty() && socialId(player).empty();
}

std::uint32_t protocol::checkSum(const PlayerMessage& player, const CheckSumKey& key)
{
    // Adds each counter's remainder for each modulus, wrapping at 32 bits; no modulus may be 0.
    // With the default moduli, a counter of 100 adds 3 + 100 + 100 + 100 = 303.
    std::uint32_t sum = key.seed;
    for (const std::uint32_t counter : {std::uint32_t(player.player_id()), player.coins_count(),
             player.magicboxes_opened_count(), player.xp_count(), player.xp_level(), player.tickets_count(),
             player.energy_count(), player.keys_count()})
        for (const std::uint32_t modulus : key.moduli)
            sum += counter % modulus;
    return sum;
}
