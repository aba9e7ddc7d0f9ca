// Opens URLs outside the game.
#pragma once

/// Opens a web or app store URL with the player's default program. Mail links need `mailToo`; other schemes are
/// rejected. Returns false if nothing was opened.
bool openAddress(const std::string& address, bool mailToo = false);
