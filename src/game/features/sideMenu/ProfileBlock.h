// On top of the menu in the lobby: who plays, as he was when the menu opened.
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
