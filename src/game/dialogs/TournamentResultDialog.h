// Shows how a tournament has ended, and what the player has won.
#pragma once
#include "game/dialogs/BaseDialog.h"

class TournamentResultDialog : public BaseDialog {
public:
    TournamentResultDialog() : BaseDialog(DialogProperties::TOURNAMENT_END) { }
};
