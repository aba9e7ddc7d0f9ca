// The chooser between the scratch card and the slot machine, shown in place of the cards on sale.
#pragma once
#include "game/ui/widgets/AlertSignView.h"
#include "runtime/controls/Button.h"

class BuyCardsView;

/// Each button has a badge with the number of free plays that the player has in that game.
class MiniGamesView : public Control {
public:
    /// The view starts in NONE, before its buttons are laid out. Its owner sets STATE_CHOOSE before showing it.
    /// The scratch states are unused: scratch cards open as a dialog.
    enum class State { NONE, STATE_CHOOSE, STATE_SCRATCH_20, STATE_SCRATCH_50 };
    using enum State;

    explicit MiniGamesView(BuyCardsView* owner);

    State state() const { return state_; }
    void setState(State state);

    Button* scratchButton() const { return scratch_.button; }
    Button* slotButton() const { return slot_.button; }

protected:
    void initialize() override;
    void draw() override;
    void stageChanged(bool shown) override;

private:
    struct Tile {
        Ref<Button> button;
        Ref<AlertSignView> badge;
    };

    Tile addTile(Ref<View> face, Callback<> onPress);
    void layOut();
    void refreshBadges();
    void onScratchPressed();

    Weak<BuyCardsView> owner_;
    State state_ = NONE;
    Tile scratch_, slot_;
};
