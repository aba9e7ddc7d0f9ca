#include "game/ui/bars/CashBar.h"

#include "game/core/Settings.h"
#include "game/models/Player.h"

CashBar::CashBar(bool hidePlusButton, Callback<> onTriggeredCallback)
    : ResourceBar("bars/cash", 49, hidePlusButton, Settings::instance()->saleType())
{
    updateFromPlayer(false);
    addEventListener(ENTER_FRAME, {this, [this] { updateFromPlayer(true); }});
    addEventListener(TRIGGERED, {this, [call = std::move(onTriggeredCallback)] { call(); }});
}

void CashBar::updateFromPlayer(bool animate)
{
    if (const Player* player = Player::current())
        setNewValue(withoutReserved(player->cashCount(), player->reservedCashCount()), animate);
}
