// One of the first three players of a finished tournament: the avatar, a badge for the place, and the name.
#pragma once
#include "runtime/display/View.h"

class PodiumAvatar : public View {
public:
    // Design pixels: the side of the square avatar, and the height of the avatar with the name below it
    static constexpr double SIDE = 150, HEIGHT = 192;
    static constexpr int PLACES = 3;

    /// `placeIndex` is 0 for first place.
    PodiumAvatar(int placeIndex, const protocol::TournamentTopPlayer& topPlayer);
};
