#include "game/features/tutorial/TutorialChest.h"

#include "game/features/tutorial/TutorialManager.h"
#include "game/models/powerups/Powerup.h"

namespace {

using Packs = std::vector<ChestPowerupPack>;

ChestPowerupPack normal(PowerupCounts counts)
{
    return ChestPowerupPack::create(Powerup::RARITY_NORMAL, std::move(counts));
}

ChestPowerupPack magic(PowerupCounts counts)
{
    return ChestPowerupPack::create(Powerup::RARITY_MAGIC, std::move(counts));
}

ChestPowerupPack rare(PowerupCounts counts)
{
    return ChestPowerupPack::create(Powerup::RARITY_RARE, std::move(counts));
}

}

const TutorialChest& TutorialChest::after(std::uint32_t gamesCount)
{
    using enum protocol::ChestType;
    constexpr std::int32_t ready = TutorialManager::TUTORIAL_FIRST_CHEST_OPEN_TIMEOUT,
                           card = protocol::NORMAL;
    static const std::array<TutorialChest, TutorialManager::TUTORIAL_GAMES_COUNT> chests{{
        {BRONZE, 1, ready, {{5}, {card}, {normal({{Powerup::DAUB, 1}})}, {}}},
        {SILVER, 2, 0, {{10}, {}, {normal({{Powerup::SCORE, 1}}), magic({{Powerup::DOUBLE_DAUB, 1}})}, {}}},
        {BRONZE, 3, 0, {{5}, {}, {normal({{Powerup::DAUB, 1}, {Powerup::SCORE, 1}})}, {}}},
        {SILVER, 4, 0, {{10}, {card}, {magic({{Powerup::DAUB, 1}, {Powerup::X2, 1}, {Powerup::XP, 2}})}, {}}},
        {GOLD, 5, 0,
            {{50}, {card}, {rare({{Powerup::TRIPLE_DAUB, 1}, {Powerup::CASH, 2}, {Powerup::X2, 2}})}, {}}},
    }};
    return gamesCount > 0 && gamesCount <= chests.size() ? chests[gamesCount - 1] : chests.front();
}
