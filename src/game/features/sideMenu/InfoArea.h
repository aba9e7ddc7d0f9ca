// Shows the game version and the player id, for customer support.
#pragma once
#include "runtime/controls/Control.h"

class Quad;
class SideMenu;
class XTextField;

/// Fills the remaining space in the menu. Rapid taps on the version send the log, or show the uncaught error if
/// there was one. For developers, a single tap opens the developer tools.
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
    std::int64_t lastTouchTime_ = 0; // milliseconds since the program started
    int fastTouches_ = 0;
};
