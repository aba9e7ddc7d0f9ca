// MD5, Base64 and hexadecimal numbers.
#pragma once

/// Returns 32 lower-case hexadecimal digits.
std::string md5(std::string_view bytes);

std::string base64(std::string_view bytes);

/// Returns two lower-case digits for each byte.
std::string hexadecimal(std::string_view bytes);
