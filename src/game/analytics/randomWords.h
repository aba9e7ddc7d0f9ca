// Marks that nobody else has: of sessions and events.
#pragma once

/// So many random numbers of 32 bits, one after the other in hexadecimal digits. The game's own chance goes on as if
/// none had been drawn.
std::string randomWords(int count);
