// Sets up a just-finished round with its winnings, for tests of the results and for the gallery.
#pragma once
#include "game/GameManager.h"
#include "game/features/results/RoundResults.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/game/GameData.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/room/Room.h"
#include "game/models/tournament/TournamentData.h"

struct FinishedRound {
    std::int32_t stake = 1; // stake 2 gives a score bonus of 50 %
    std::uint32_t score = 1250; // includes the stake's bonus
    std::int32_t cash = 180;
    std::uint32_t xpBefore = 130, xpEarned = 90; // level 2 starts at 100 XP, level 3 at 300 XP
    std::uint32_t bingos = 2;
    std::int32_t chest = protocol::GOLD; // the type of the chest won; 0 for none
    std::uint32_t rank = 41; // the player's place in the tournament before the round

    /// Creates the player and the room, and returns the round's results.
    RoundResults finish() const
    {
        protocol::StaticDataMessage rules;
        for (const std::uint32_t threshold : {0u, 100u, 300u, 700u}) {
            auto* level = rules.add_levels();
            level->set_xp_level(std::uint32_t(rules.levels_size()));
            level->set_xp_count(threshold);
            for (const auto& [type, quantity] : {std::pair(protocol::CASH, 100), {protocol::POWERUP, 3}}) {
                auto* reward = level->add_rewards();
                reward->set_type(type);
                reward->set_quantity(std::uint32_t(quantity));
            }
        }
        for (const auto& [multiplier, bonus] : {std::pair(1, "1,1,1,1"), {2, "1,1.5,1.5,1.5"}}) {
            auto* row = rules.add_stakes();
            row->set_multiplier(multiplier);
            row->set_pointsbonus(bonus);
        }
        gameManager()->gameData()->deserializeStaticData(rules);
        auto* drop = rules.mutable_powerup_drop()->mutable_round_powerup_drop()->add_normal_drop_weights();
        drop->set_type(protocol::POWERUP_DAUB);
        drop->set_weight(1);
        gameManager()->powerupModel()->deserializeStaticData(rules);
        const auto room = make<Room>(protocol::RoomMessage());
        Room::setCurrent(room);
        room->setStakeData(gameManager()->gameData()->getStakeDataFor(stake));
        room->setCardsPlayed(2);

        protocol::PlayerMessage record;
        record.set_player_id(7);
        record.set_first_name("Marigold");
        record.set_games_count(9);
        record.set_xp_count(xpBefore);
        Player::setCurrent(make<Player>(record).get());
        Player& player = *Player::current();
        player.setCurrentLiveEventRank(rank);
        player.setBingosInARound(bingos);
        player.setLiveEventScoreEarned(score);
        player.setCashEarnedFromRoundPrizes(cash);
        player.setPowerupsUsedInRound(18); // earns 4 power-ups
        player.setXpEarned(xpEarned);
        player.consumeEarned();

        RoundResults results;
        results.xpEarned = xpEarned;
        results.levelRewards = player.consumeExp();
        if (chest) {
            results.roundOver.mutable_chest_win()->set_type(chest);
            results.roundOver.mutable_chest_win()->set_seed(5);
            results.noEmptyChestSlot =
                !gameManager()->chestsData()->parseAwardChest(results.roundOver.chest_win());
        }
        return results;
    }
};
