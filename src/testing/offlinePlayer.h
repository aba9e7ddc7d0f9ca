// Sets up a signed-in player without a server, for lobby tests and the gallery.
#pragma once
#include "game/GameManager.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/PeriodicBonusManager.h"
#include "game/models/Player.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/collections/CollectionsData.h"
#include "game/models/game/GameData.h"
#include "game/models/room/Room.h"
#include "game/models/tournament/TournamentData.h"
#include "game/net/TimeService.h"

#include <google/protobuf/text_format.h>

/// The player has just reached level 3 of 4 and has three chests. Despite its name, `live_event_tier`
/// is the price of a bingo card at the lowest stake.
inline constexpr const char* offlineSignIn = R"(
    player {
        player_id: 7 first_name: "Marigold" xp_count: 600 xp_level: 3 games_count: 40
        chest_slots { type: 1 seed: 5 } chest_slots { type: 3 seed: 6 }
        chest_slots { type: 0 seed: 0 } chest_slots { type: 4 seed: 9 }
    }
    tournament_info { live_event_tier: 12 }
    static_data {
        levels { xp_level: 1 xp_count: 0 } levels { xp_level: 2 xp_count: 250 }
        levels { xp_level: 3 xp_count: 600 } levels { xp_level: 4 xp_count: 1050 }
        stakes { multiplier: 1 label: "x1" graphicsPrefix: "x1" pointsBonus: "1,1.1,1.2,1.3" }
        stakes { multiplier: 2 label: "x2" graphicsPrefix: "x2" pointsBonus: "1.25,1.4,1.55,1.7" }
        stakes { multiplier: 3 label: "x3" graphicsPrefix: "x3" pointsBonus: "1.5,1.7,1.9,2.1" }
        periodic_data { id: 1 type: "hourly" period_ms: 3600000 }
        chest_drop { type: 1 millis_to_open: 10800000 } chest_drop { type: 3 millis_to_open: 3600000 }
        chest_drop { type: 4 millis_to_open: 28800000 }
        collection_data { collection_id: 1 pages { id: 1 items { item_id: 1 } items { item_id: 2 } } }
    })";

inline Player* signInOffline()
{
    protocol::SignInOkMessage message;
    google::protobuf::TextFormat::Parser parser;
    parser.AllowPartialMessage(true);
    if (!parser.ParseFromString(offlineSignIn, &message))
        throw std::runtime_error("The offline player cannot be read");
    const protocol::StaticDataMessage& data = message.static_data();
    gameManager()->gameData()->deserializeStaticData(data);
    gameManager()->collectionsData()->deserializeStaticData(data);
    gameManager()->periodicBonusManager()->deserializeStaticData(data);
    gameManager()->periodicBonusManager()->setNextTakeTime(TimeService::serverTimeMs() + 14 * 60'000);
    gameManager()->chestsData()->deserializePrizeData(data.chest_drop());
    gameManager()->chestsData()->deserialize(message.player());
    gameManager()->tournamentData()->deserialize(message);
    gameManager()->tutorialManager()->handleSignInOkMessage(message);
    Player::setCurrent(make<Player>(message.player()).get());
    Player::current()->setCashCount(12450, "offline");
    Room::setCurrent(make<Room>(protocol::RoomMessage()).get());
    Room::current()->setRoomType(make<RoomType>("classic").get());
    return Player::current();
}
