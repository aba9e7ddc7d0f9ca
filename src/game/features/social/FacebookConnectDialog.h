// Shows a guest the benefits of connecting to the social network, and starts the login.
#pragma once
#include "game/ui/dialogs/CatDialog.h"

class FacebookConnectDialog : public CatDialog {
public:
    FacebookConnectDialog();
    void resize() override;

protected:
    void initialize() override;
    void handler_bottomButton() override;
    XButtonStyle bottomButtonStyle() const override { return XButtonStyle::FacebookConnectButtonStyle; }
};
