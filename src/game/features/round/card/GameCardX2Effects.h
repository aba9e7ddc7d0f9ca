// The effects on a card whose rewards are doubled by the x2 power-up: a flash, glowing edges and a burning timer.
#pragma once
#include "game/features/round/card/GameCardX2Progress.h"

class GameCardX2Effects : public Object {
public:
    explicit GameCardX2Effects(GameCard* card);

    bool shown() const { return shown_; }
    /// Shows the effects until the x2 bonus ends. If the bonus is prolonged, so are the effects.
    void show();
    /// Repositions the effects after the card's layout has changed.
    void refresh();
    /// Removes the effects immediately. Called when the card itself is removed.
    void dispose();

private:
    void update();
    void hide();
    void flipTitle(bool toX2); // replaces the card's title image by its x2 version, or back
    void pulseTitle();
    void showGlow();
    void removeGlow();
    void flash();
    void removeFlash();

    Weak<GameCard> card_;
    Ref<GameCardX2Progress> progress_;
    std::vector<Ref<Image>> glow_;
    Ref<Image> flashImage_;
    bool shown_ = false;
    ClockId updating_ = 0;
    ClockId changingTextures_ = 0;
};
