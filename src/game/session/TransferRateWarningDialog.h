// Warns that loading is taking long because of a slow connection.
#pragma once
#include "game/ui/dialogs/CatDialog.h"

/// Shown above the loading screen and removed with it.
class TransferRateWarningDialog : public CatDialog {
public:
    TransferRateWarningDialog();
    void resize() override;

protected:
    void initialize() override;
};
