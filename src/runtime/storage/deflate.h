// Raw DEFLATE, without the wrapping of zlib or gzip.
#pragma once

std::string deflate(std::string_view bytes);
/// Throws std::runtime_error when the bytes are damaged or give more than `mostBytes`.
std::string inflate(std::string_view bytes, std::size_t mostBytes);
