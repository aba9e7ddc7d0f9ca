// Loosely typed number and string conversions, as the server and the settings files expect. None of them throws.
#pragma once

/// Truncates and wraps to 32 or 64 bits. Returns 0 for NaN and infinity.
std::int32_t toInt32(double number);
std::uint32_t toUint32(double number);
std::int64_t toInt64(double number);
std::uint64_t toUint64(double number);

/// Parses an id: decimal digits, or hexadecimal ones after "0x". Returns nullopt for anything else.
std::optional<std::uint64_t> readId(std::string_view text);

/// Parses the whole text. Returns 0 if it is blank and NaN if it is not a number.
double toNumber(std::string_view text);
/// Parses the number at the start of the text, after whitespace: 2 for "2x". Returns NaN if there is none.
double leadingNumber(std::string_view text);
/// Formats the shortest text that parses back to the same number: 4.99, and 5 rather than 5.0.
std::string numberText(double number);

/// Splits without trimming: "a,,b" has three parts, an empty text has none.
std::vector<std::string> split(std::string_view text, char separator);

/// Returns "Jan" for 0, regardless of the locale.
std::string_view monthName(int month);
