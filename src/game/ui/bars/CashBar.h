// The player's cash. What he has won is added when it has been shown to him.
#pragma once
#include "game/ui/bars/ResourceBar.h"

class CashBar : public ResourceBar {
public:
    explicit CashBar(bool hidePlusButton = false, Callback<> onTriggeredCallback = {});

private:
    void followPlayer(bool animate);
};
