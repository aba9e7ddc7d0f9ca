// Logging for the layers below the game. The game redirects the sink to its own log.
#pragma once

/// `level` is a label such as "ERROR" or "DEBUG"; nothing is filtered by it.
void logLine(std::string_view text, std::string_view level = "SYSTEM");

/// Prints to the console by default.
extern std::function<void(std::string_view text, std::string_view level)> logSink;
