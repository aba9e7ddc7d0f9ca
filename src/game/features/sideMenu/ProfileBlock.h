// The side menu's header in the lobby: the player's avatar, level and name at the time the menu opened.
#pragma once
#include "game/features/sideMenu/SideMenuBlock.h"

class MultiCharsLabel;

class ProfileBlock : public SideMenuBlock {
public:
    ProfileBlock();
    ~ProfileBlock() override;

private:
    void addAvatar();
    void addLevel();
    void addName();

    Ref<MultiCharsLabel> nameLabel_;
};
