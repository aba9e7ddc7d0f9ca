// The effects on a card while x2 is active: a flash, glowing edges and a fuse that burns towards the title.
#pragma once
#include "game/features/round/card/GameCardX2Progress.h"

class GameCardX2Effects : public Object {
public:
    explicit GameCardX2Effects(GameCard* card);

    bool shown() const { return shown_; }
    /// If already shown, continues with the new end time.
    void show();
    /// Repositions the effects after the card's layout has changed.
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
