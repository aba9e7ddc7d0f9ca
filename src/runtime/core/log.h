// Logging for the runtime and the local server. The game has a separate log, see sosTrace().
#pragma once

/// Passes the line to `logSink`. `level` is a label such as "ERROR" or "DEBUG".
void logLine(std::string_view text, std::string_view level = "SYSTEM");

/// By default, prints every line to the console. The client replaces this function to leave out less important levels.
extern std::function<void(std::string_view text, std::string_view level)> logSink;
