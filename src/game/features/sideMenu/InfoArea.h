// The version of the game and the id of the player, as people who help him ask for them.
#pragma once
#include "runtime/controls/Control.h"

class Quad;
class SideMenu;
class XTextField;

/// Fills the room that the menu leaves it. Whoever taps the version quickly again and again sends the log to the makers
/// of the game; after an error he sees what it was. Developers open their tools there at once.
class InfoArea : public Control {
public:
    explicit InfoArea(SideMenu* sideMenu);
    ~InfoArea() override;

protected:
    void initialize() override;
    void draw() override;

private:
    void onVersionTouched(Event& event);
    void openServiceDialog();
    void countFastTouch();
    static void sendLog();

    Weak<SideMenu> sideMenu_;
    Ref<Quad> background_;
    Ref<View> line_;
    Ref<XTextField> versionLabel_, idLabel_;
    std::int64_t lastTouchTime_ = 0; // of the process
    int fastTouches_ = 0;
};
