#include "gallery/GalleryPage.h"
#include "game/GameManager.h"
#include "game/models/Player.h"
#include "game/models/TutorialManager.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/game/GameData.h"
#include "game/models/roomClasses/Room.h"
#include "game/models/tournament/TournamentData.h"
#include "game/resize/ResizeUtils.h"
#include "game/screens/GameScreen.h"
#include "game/utils/LayoutHelper.h"
#include "game/utils/TimeService.h"
#include "game/utils/periodic/PeriodicBonusManager.h"

#include <google/protobuf/text_format.h>

namespace {

/// What a server says to a player who has come to level 3, and has won a few chests.
constexpr const char* answer = R"(
    player {
        player_id: 7 first_name: "Marigold" xp_count: 620 xp_level: 3 games_count: 40
        chest_slots { type: 1 seed: 5 } chest_slots { type: 3 seed: 6 } chest_slots { type: 0 seed: 0 }
        chest_slots { type: 4 seed: 9 }
    }
    tournament_info { live_event_tier: 12 }
    static_data {
        levels { xp_level: 1 xp_count: 0 } levels { xp_level: 2 xp_count: 250 }
        levels { xp_level: 3 xp_count: 600 } levels { xp_level: 4 xp_count: 1050 }
        stakes { multiplier: 1 label: "x1" graphicsPrefix: "x1" pointsBonus: "1,1.1,1.2,1.3" scorePowerupsDropped: 0 }
        stakes { multiplier: 2 label: "x2" graphicsPrefix: "x2" pointsBonus: "1.25,1.4,1.55,1.7" scorePowerupsDropped: 0 }
        stakes { multiplier: 3 label: "x3" graphicsPrefix: "x3" pointsBonus: "1.5,1.7,1.9,2.1" scorePowerupsDropped: 0 }
        stakes { multiplier: 5 label: "x5" graphicsPrefix: "x5" pointsBonus: "2,2.25,2.5,3" scorePowerupsDropped: 0 }
        periodic_data { id: 1 type: "hourly" period_ms: 3600000 }
        chest_drop { type: 1 millis_to_open: 10800000 } chest_drop { type: 3 millis_to_open: 3600000 } chest_drop { type: 4 millis_to_open: 28800000 }
    })";

void signIn()
{
    protocol::SignInOkMessage message;
    google::protobuf::TextFormat::Parser parser;
    parser.AllowPartialMessage(true);
    if (!parser.ParseFromString(answer, &message))
        throw std::runtime_error("The lobby's player cannot be read");
    gameManager()->gameData()->deserializeStaticData(message.static_data());
    gameManager()->periodicBonusManager()->deserializeStaticData(message.static_data());
    gameManager()->periodicBonusManager()->setNextTakeTime(TimeService::serverTimeMs() + 14 * 60'000);
    gameManager()->chestsData()->deserializePrizeData(message.static_data().chest_drop());
    gameManager()->chestsData()->deserialize(message.player());
    gameManager()->tournamentData()->deserialize(message);
    gameManager()->tutorialManager()->handleSignInOkMessage(message);
    Player::setCurrent(make<Player>(message.player()).get());
    Player::current()->setCashCount(12450, "gallery");
    Room::setCurrent(make<Room>(protocol::RoomMessage()).get());
    Room::current()->setRoomType(make<RoomType>("classic").get());
}

const GalleryPage lobby{"lobby", [](GallerySheet& sheet) {
    signIn();
    auto screen = make<GameScreen>();
    place(&sheet, screen, 0, 0);
    auto fair = make<Image>(sheet.picture("backgrounds/fair.png"));
    ResizeUtils::resizeBackground(fair);
    fair->centerPivot();
    fair->setPosition(sheet.sheetWidth() / 2, layoutHelper()->stageHeight() / 2);
    screen->addChildAt(fair, 1);
}, GalleryPage::Stage::game};

}
