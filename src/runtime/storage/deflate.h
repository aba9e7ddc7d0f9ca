// Raw DEFLATE, without a zlib or gzip header.
#pragma once

std::string deflate(std::string_view bytes);
/// Throws std::runtime_error if the data is damaged or inflates to more than `mostBytes`.
std::string inflate(std::string_view bytes, std::size_t mostBytes);
