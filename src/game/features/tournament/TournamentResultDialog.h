// For the end of a tournament, and what the player has won. So far it is only a frame, and nothing opens it.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class TournamentResultDialog : public BaseDialog {
public:
    TournamentResultDialog() : BaseDialog(DialogProperties::TOURNAMENT_END) { }
};
