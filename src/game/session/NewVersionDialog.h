// There is a newer version of the game. The button leads to the store and leaves the dialog open.
#pragma once
#include "game/ui/dialogs/CatDialog.h"

class NewVersionDialog : public CatDialog {
public:
    /// Who may not skip it cannot play on.
    explicit NewVersionDialog(bool canSkip);
    void removeDialog() override;

protected:
    void initialize() override;
    void handler_bottomButton() override;
};
