// Opens the inbox with the gifts of friends. There is none yet: only the log tells that it was asked for.
#pragma once
#include "game/core/CommandBase.h"

class ShowInboxDialog : public CommandBase {
public:
    static constexpr std::string_view TYPE_ON_BUTTON_PRESS = "typeOnButtonPress";
    static constexpr std::string_view TYPE_ON_NOTIFY = "TYPE_ON_NOTIFY";

    explicit ShowInboxDialog(std::string_view type) : type_(type) { }

protected:
    void startExecution() override;

private:
    std::string_view type_;
};
