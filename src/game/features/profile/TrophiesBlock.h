// The trophies of all collections, those that the player has won first.
#pragma once
#include "game/features/profile/ProfilePanel.h"

class ListCollection;

class TrophiesBlock : public ProfilePanel {
public:
    TrophiesBlock() : ProfilePanel("TROPHIES", 0xffc000) { }

protected:
    void initialize() override;

private:
    static Ref<ListCollection> trophies();
};
