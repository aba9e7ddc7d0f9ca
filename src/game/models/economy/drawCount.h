// Clamps a number of random draws from the server or the settings, so that a bad value cannot freeze the game.
#pragma once

std::uint32_t drawCount(std::int64_t quantity);
