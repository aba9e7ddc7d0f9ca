// Somebody for whom the game's widgets can be shown.
#pragma once

class Player;

/// Has signed in, with levels, cash, power-ups and a bonus that is due in a moment.
Player* galleryPlayer();
