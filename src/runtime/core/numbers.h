// Numbers and texts as the server and the settings files mean them: loosely typed, and never an error.
#pragma once

/// The whole part, reduced to 32 or 64 bits; 0 for what is no number.
std::int32_t toInt32(double number);
std::uint32_t toUint32(double number);
std::int64_t toInt64(double number);
std::uint64_t toUint64(double number);

/// The number of an id that was kept as text: decimal digits, or hexadecimal ones after "0x". None when it holds
/// anything else.
std::optional<std::uint64_t> readId(std::string_view text);

/// The whole text as a number; 0 for a blank one, else not-a-number when anything else stands in it.
double toNumber(std::string_view text);
/// The longest number that the text begins with, after blanks: 2 for "2x"; not-a-number when there is none.
double leadingNumber(std::string_view text);
/// The shortest text that reads back as the same number: 4.99, and 5 rather than 5.0.
std::string numberText(double number);

/// "a,,b" has three parts, and the empty text none. Nothing is trimmed.
std::vector<std::string> split(std::string_view text, char separator);

/// 0 is "Jan", whatever language the machine speaks.
std::string_view monthName(int month);
