// The row of the player's chests at the foot of the lobby. It is there while he buys cards and waits.
#pragma once
#include "game/features/chests/ChestSlotView.h"
#include "runtime/controls/Control.h"

class ChestsView : public Control {
public:
    static constexpr std::string_view STATE_INIT = "stateInit";
    static constexpr std::string_view STATE_LOBBY = "stateLobby";
    static constexpr std::string_view STATE_BUY_CARDS = "stateBuyCards";
    static constexpr std::string_view STATE_TO_GAME = "STATE_TO_GAME";

    explicit ChestsView(std::string_view startState);

    std::string_view state() const { return state_; }
    void setState(std::string_view state);

    /// The top of the row while it is there, and how much larger than usual it is.
    void invalidateResize(double appearY, double extraScale);
    double getWidth(bool considerExtraScale = false) const;
    double getHeight(bool considerExtraScale = false) const;
    double chestsX() const;
    double chestsY() const { return appearY_; }

protected:
    void initialize() override;
    void draw() override;

private:
    void resize();
    void enterState();
    void show(double time, double delay);
    void hide(double time, double delay);
    void takeInNewChests(double delay);
    double shownY() const;
    double hiddenY() const;

    std::string_view state_;
    bool stateIsFirst_ = true;
    std::vector<Ref<ChestSlotView>> chests_;
    double appearY_ = 0;
    double extraScale_ = 1;
};
