// A dialog with a short message and one button.
#pragma once
#include "game/ui/dialogs/CatDialog.h"

class InfoDialog : public CatDialog {
public:
    InfoDialog(std::string title, std::string description, std::string buttonLabel, bool fadeClosable = false,
        bool closeButton = false);

protected:
    void initialize() override;

private:
    std::string description_;
};
