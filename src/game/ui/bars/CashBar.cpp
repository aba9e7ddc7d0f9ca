#include "game/ui/bars/CashBar.h"

#include "game/core/Settings.h"
#include "game/models/Player.h"

CashBar::CashBar(bool hidePlusButton, Callback<> onTriggeredCallback)
    : ResourceBar("bars/cash", 49, hidePlusButton, Settings::instance()->saleType())
{
    followPlayer(false);
    addEventListener(ENTER_FRAME, {this, [this] { followPlayer(true); }});
    addEventListener(TRIGGERED, {this, [call = std::move(onTriggeredCallback)] { call(); }});
}

void CashBar::followPlayer(bool animate)
{
    if (const Player* player = Player::current())
        setNewValue(withoutReserved(player->cashCount(), player->reservedCashCount()), animate);
}
