// The dialog that announces a newer version. Its button opens the app store and leaves the dialog open.
#pragma once
#include "game/ui/dialogs/CatDialog.h"

class NewVersionDialog : public CatDialog {
public:
    /// Without `canSkip`, the player must update to continue.
    explicit NewVersionDialog(bool canSkip);
    /// Also unloads the animation of this dialog's cat, which no other view uses.
    void removeDialog() override;

protected:
    void initialize() override;
    void handler_bottomButton() override;
};
