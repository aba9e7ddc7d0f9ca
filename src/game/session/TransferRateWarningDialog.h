// The game takes long to load, because the connection is slow.
#pragma once
#include "game/ui/dialogs/CatDialog.h"

/// Belongs over the loading screen, with which it goes.
class TransferRateWarningDialog : public CatDialog {
public:
    TransferRateWarningDialog();
    void resize() override;

protected:
    void initialize() override;
};
