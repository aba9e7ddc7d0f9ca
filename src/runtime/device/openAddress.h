// The way out of the game into the web.
#pragma once

/// Shows a web page, or a page of one of the stores, with the player's own programs. Mail only when the caller says
/// so; any other kind of address is refused. False when nothing is shown.
bool openAddress(const std::string& address, bool mailToo = false);
