// The tools of the developers.
#pragma once
#include "game/dialogs/BaseDialog.h"

class ServiceDialog : public BaseDialog {
public:
    ServiceDialog() : BaseDialog(DialogProperties::SERVICE_DIALOG) { }
};
