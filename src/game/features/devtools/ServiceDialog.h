// For the tools of the developers. So far it is only a frame.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class ServiceDialog : public BaseDialog {
public:
    ServiceDialog() : BaseDialog(DialogProperties::SERVICE_DIALOG) { }
};
