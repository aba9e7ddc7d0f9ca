// The picture that the player shares of a victory.
#pragma once
#include "runtime/drawing/Bitmap.h"

struct PostTournamentPhoto {
    /// The middle of a picture of the stage, in the game's frame.
    static Bitmap frameStageBD(const Bitmap& bitmap);
};
