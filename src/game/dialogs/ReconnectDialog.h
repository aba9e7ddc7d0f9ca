// Covers the game until the player wants to go on, as a rule after the connection is lost.
#pragma once
#include "runtime/display/View.h"

class ReconnectDialog : public View {
public:
    static constexpr const char* TYPE_RECONNECT = "TYPE_RECONNECT";

    ReconnectDialog(std::string type, std::string title, std::string description, double leading,
        Callback<> completeFunction, std::string bottomButtonTitle)
        : type(std::move(type))
        , title(std::move(title))
        , description(std::move(description))
        , bottomButtonTitle(std::move(bottomButtonTitle))
        , leading(leading)
        , completeFunction_(std::move(completeFunction))
    {
    }

    void handler_bottomButton() { std::exchange(completeFunction_, {})(); }

    const std::string type, title, description, bottomButtonTitle;
    const double leading;

private:
    Callback<> completeFunction_;
};
