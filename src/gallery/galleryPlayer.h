// A sample player for the gallery.
#pragma once

class Player;

/// Replaces Player::current() with a new player who has a high level, cash, power-ups and a cash bonus that is almost
/// due. Returns the new player.
Player* galleryPlayer();
