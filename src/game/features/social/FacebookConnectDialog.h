// Tells a guest what he gets for playing with his friends of the social network, and logs him in there.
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
