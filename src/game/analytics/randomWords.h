// Random ids for analytics sessions and events.
#pragma once

/// Returns `count` random 32-bit numbers as one hex string. Its length varies, because the numbers have no leading
/// zeros. Does not affect the game's random number generator.
std::string randomWords(int count);
