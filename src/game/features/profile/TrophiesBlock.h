// The profile panel with the trophies of all collections, won ones first.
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
