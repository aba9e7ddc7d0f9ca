// Holds the menu that slides in from the left, over everything but what flies.
#pragma once
#include "runtime/controls/Control.h"

class GameScreen;

class SideMenuContainer : public Control {
public:
    explicit SideMenuContainer(GameScreen* gameScreen) : gameScreen_(gameScreen) { }

    void showMenu() { isShowing_ = true; }
    void hideMenu() { isShowing_ = false; }
    bool isShowing() const { return isShowing_; }

private:
    Weak<GameScreen> gameScreen_;
    bool isShowing_ = false;
};
