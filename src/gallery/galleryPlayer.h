// A sample player for the gallery.
#pragma once

class Player;

/// Returns a signed-in player with levels, cash, power-ups and a cash bonus that is almost due.
Player* galleryPlayer();
