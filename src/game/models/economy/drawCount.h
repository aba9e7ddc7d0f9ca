// Limits a number of random draws, which comes from the server or the settings file, to the range from 0 to 10,000. A
// bad value could otherwise freeze the game.
#pragma once

std::uint32_t drawCount(std::int64_t quantity);
