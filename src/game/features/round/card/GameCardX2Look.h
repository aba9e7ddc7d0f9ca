// How a card looks while it is doubled: it flashes, glows at its edges, and a fuse burns down to its title.
#pragma once
#include "game/features/round/card/GameCardX2Progress.h"

class GameCardX2Look : public Object {
public:
    explicit GameCardX2Look(GameCard* card);

    bool shown() const { return shown_; }
    /// One that is shown already goes on, with the new time.
    void show();
    /// The card has been laid out anew.
    void refresh();
    void dispose();

private:
    void update();
    void hide();
    void flipTitle(bool toX2);
    void pulseTitle();
    void showGlow();
    void removeGlow();
    void flash();
    void removeFlash();

    Weak<GameCard> card_;
    Ref<GameCardX2Progress> progress_;
    std::vector<Ref<Image>> glow_;
    Ref<Image> plate_;
    bool shown_ = false;
    ClockId updating_ = 0;
    ClockId changingTextures_ = 0;
};
