// MD5 and Base64.
#pragma once

/// Returns 32 lower-case hexadecimal digits.
std::string md5(std::string_view bytes);

std::string base64(std::string_view bytes);
