// Contacts customer support.
#pragma once

struct CustomerSupportManager {
    /// Opens the mail app with a message prefilled with player and device details. Requires a signed-in player.
    static void openMailto();
};
