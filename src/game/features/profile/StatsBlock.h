// The profile panel with the player's stats: rounds, bingos, chests and tournaments.
#pragma once
#include "game/features/profile/ProfilePanel.h"

class StatsBlock : public ProfilePanel {
public:
    StatsBlock() : ProfilePanel("PLAYER STATS", 0x00ccff) { }

protected:
    void initialize() override;

private:
    void addRow(int index, const char* title, const std::string& value);
    void addMedals();
    static Ref<View> makeMedal(const char* texture, std::uint32_t count, const char* tooltip, double delay);
};
