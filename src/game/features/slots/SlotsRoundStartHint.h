// The line below the slot machine that says how long the player still has until their round starts.
#pragma once
#include "game/ui/widgets/XTextField.h"

/// Its origin is the bottom centre of the screen.
class SlotsRoundStartHint : public View {
public:
    SlotsRoundStartHint();

    /// Updates the text from the current room's state. Called on every frame.
    void update();
    /// Whole seconds as last shown, or nothing if no countdown has been shown.
    std::optional<std::int64_t> timeToRoundStart() const { return timeToRoundStart_; }

private:
    void show(std::string_view fixed, const std::string& highlighted);

    Ref<XTextField> label_;
    std::optional<std::int64_t> timeToRoundStart_;
};
