// Holds the menu that slides in from the left, over everything but what flies.
#pragma once
#include "runtime/controls/Control.h"

class GameScreen;

class SideMenuContainer : public Control {
public:
    explicit SideMenuContainer(GameScreen* gameScreen) : gameScreen_(gameScreen) { }

    /// Below 0 it comes in only a part of the way.
    void showMenu(int /*positionX*/ = 0, double /*time*/ = 1.5) { isShowing_ = true; }
    void hideMenu(double /*time*/ = 0.4) { isShowing_ = false; }
    /// A short nudge of the open menu.
    void jumpMenu(int /*distance*/ = 0) { }
    bool isShowing() const { return isShowing_; }
    /// The middle of the row where the player's looks are; 0 without a menu.
    double inventoryButtonPositionY() const { return 0; }

private:
    Weak<GameScreen> gameScreen_;
    bool isShowing_ = false;
};
