// Writes to the people who help players.
#pragma once

struct CustomerSupportManager {
    /// Opens the player's mail program with a letter that already tells who he is and what he plays on. Needs a
    /// signed-in player.
    static void openMailto();
};
