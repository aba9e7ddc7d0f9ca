// One line of the log, for code below the game. The game's own log takes the sink over.
#pragma once

/// `level` is a label such as "ERROR" or "DEBUG"; nothing is filtered by it.
void logLine(std::string_view text, std::string_view level = "SYSTEM");

/// Writes to the console until the game sets another.
extern std::function<void(std::string_view text, std::string_view level)> logSink;
