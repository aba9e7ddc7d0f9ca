#include "gallery/galleryPlayer.h"

#include "game/GameManager.h"
#include "game/models/PeriodicBonusManager.h"
#include "game/models/Player.h"
#include "game/models/game/GameData.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/net/TimeService.h"

Player* galleryPlayer()
{
    protocol::StaticDataMessage data;
    for (std::uint32_t level = 1; level <= 40; ++level) {
        auto* row = data.add_levels();
        row->set_xp_level(level);
        row->set_xp_count(100 * level * (level - 1));
    }
    auto* bonus = data.add_periodic_data();
    bonus->set_type("hourly");
    bonus->set_period_ms(20 * 1000);
    auto* prize = bonus->add_prizes();
    prize->set_type(0);
    prize->set_quantity(250);
    gameManager()->gameData()->deserializeStaticData(data);
    gameManager()->periodicBonusManager()->deserializeStaticData(data);
    gameManager()->periodicBonusManager()->setNextTakeTime(TimeService::serverTimeMs() + 12 * 1000);

    protocol::PlayerMessage record;
    record.set_player_id(7);
    record.set_first_name("Marigold");
    record.set_xp_count(100 * 27 * 26 + 3400);
    Player::setCurrent(make<Player>(record).get());
    Player* player = Player::current();
    player->setCashCount(12450, "gallery");
    PowerupModel* powerups = gameManager()->powerupModel();
    powerups->addPowerup(Powerup::DAUB, 86 - powerups->powerupsTotal(), "gallery");
    return player;
}
