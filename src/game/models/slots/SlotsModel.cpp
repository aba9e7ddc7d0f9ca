#include "game/models/slots/SlotsModel.h"

#include "game/GameManager.h"
#include "game/net/ConnectionManager.h"

void SlotsModel::deserializeBonusSpins(const Account& account)
{
    bonusSpinsAccount_.clear();
    for (const auto& item : account)
        if (item.type() == protocol::MINIGAME && item.powerup_type() >= protocol::SPIN_5)
            bonusSpinsAccount_.push_back({item.powerup_type(), std::int32_t(item.quantity())});
    dispatchEvent(CHANGE);
}

void SlotsModel::fillPlayerMessage(protocol::PlayerMessage& message) const
{
    for (const Minigame& spins : bonusSpinsAccount_) {
        auto* item = message.add_account();
        item->set_type(protocol::MINIGAME);
        item->set_powerup_type(spins.type);
        item->set_quantity(std::uint32_t(spins.quantity));
    }
}

std::int32_t SlotsModel::totalBonusSpins() const
{
    std::int32_t total = 0;
    for (const Minigame& spins : bonusSpinsAccount_)
        total += spins.quantity;
    return total;
}

void SlotsModel::addBonusSpin(const Minigame& drop)
{
    const auto found = std::ranges::find(bonusSpinsAccount_, drop.type, &Minigame::type);
    if (found != bonusSpinsAccount_.end())
        found->quantity += drop.quantity;
    else
        bonusSpinsAccount_.push_back(drop);
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}
