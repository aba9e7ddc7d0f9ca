#include "game/platform/FacebookDialogResponse.h"

#include "game/models/Player.h"
#include "runtime/core/random.h"
#include "runtime/core/time.h"

FacebookDialogResponse FacebookDialogResponse::create(std::vector<std::string> idList)
{
    FacebookDialogResponse response{std::move(idList), {}};
    if (Player::current())
        response.requestId =
            Player::playerId("") + std::to_string(wallTime()) + std::to_string(randomIndex(10000));
    return response;
}

FacebookDialogResponse FacebookDialogResponse::parse(const Value& raw)
{
    FacebookDialogResponse response{{}, raw["request"].toText()};
    for (const Value& id : raw["to"].values())
        response.userIds.push_back(id.toText());
    return response;
}
