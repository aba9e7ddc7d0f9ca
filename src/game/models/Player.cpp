#include "game/models/Player.h"

#include "runtime/core/shared.h"

namespace {

struct SignedIn : Object {
    Ref<Player> player;
};

}

Player* Player::current()
{
    return shared<SignedIn>()->player;
}

void Player::setCurrent(Player* player)
{
    shared<SignedIn>()->player = player;
}

std::string Player::playerId(const std::string& emptyString)
{
    return current() ? std::to_string(current()->playerId()) : emptyString;
}
