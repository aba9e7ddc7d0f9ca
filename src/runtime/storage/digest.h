// Bytes written as plain letters.
#pragma once

/// 32 lowercase hexadecimal digits.
std::string md5(std::string_view bytes);

std::string base64(std::string_view bytes);
/// Blanks and line ends are skipped; none when anything else does not belong there.
std::optional<std::string> fromBase64(std::string_view text);
