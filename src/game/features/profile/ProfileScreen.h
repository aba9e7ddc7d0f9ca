// The player's profile: name, avatar, balances, stats and trophies.
#pragma once
#include "game/ui/dialogs/FullscreenDialogBase.h"

class AvatarContainer;
class CoinsBar;
class EnergyBar;
class MultiCharsLabel;
class XButton;
class XpBar;

/// Shows a snapshot taken when it opens; only cash and power-ups update live.
class ProfileScreen : public FullscreenDialogBase {
public:
    ProfileScreen();
    ~ProfileScreen() override;

    void close() override;

protected:
    void createChildren() override;
    void draw() override;
    double titleShiftY() const override;

private:
    void addPlayer();
    void addBars();
    void addButtons();
    /// Shows a tooltip while `area` is pressed.
    void addTooltip(const Rect& area, const char* text, bool above = false);
    void openStore();
    void openInventory();

    void animateAppearance();
    void squash(); // a bounce of the content after it has slid in

    Ref<View> profileContent_; // its pivot is on the bottom edge
    Ref<AvatarContainer> avatar_;
    Ref<MultiCharsLabel> nameLabel_;
    Ref<XTextField> xpLabel_;
    Ref<XpBar> xpBar_;
    Ref<CoinsBar> cashBar_;
    Ref<EnergyBar> energyBar_;
    Ref<XButton> inventoryButton_, shopButton_;
    bool firstDraw_ = true;
    bool closing_ = false;
};
