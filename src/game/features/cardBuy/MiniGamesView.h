// The small games to choose from, in the place of the cards for sale.
#pragma once
#include "runtime/controls/Control.h"

class MiniGamesView : public Control {
public:
    static constexpr std::string_view STATE_CHOOSE = "STATE_CHOOSE";
    /// There is no game yet, so nothing leads here.
    static inline bool ENABLED = false;

    std::string_view state() const { return state_; }
    void setState(std::string_view state) { state_ = state; }

private:
    std::string_view state_;
};
