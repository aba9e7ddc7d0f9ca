// Covers the game while a picture of it is posted.
#pragma once

struct SharingScreenBlock {
    static void removeIfAny() { }
};
