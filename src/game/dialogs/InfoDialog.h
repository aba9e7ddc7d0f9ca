// Tells the player a short fact, with one button.
#pragma once
#include "runtime/display/View.h"

class InfoDialog : public View {
public:
    InfoDialog(std::string title, std::string description, std::string buttonLabel, bool fadeClosable = false,
        bool closeButton = false)
        : title(std::move(title))
        , description(std::move(description))
        , buttonLabel(std::move(buttonLabel))
        , fadeClosable(fadeClosable)
        , closeButton(closeButton)
    {
    }

    const std::string title, description, buttonLabel;
    const bool fadeClosable, closeButton;
};
