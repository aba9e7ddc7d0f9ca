// Raw DEFLATE, without a zlib or gzip header, and reading gzip.
#pragma once

std::string deflate(std::string_view bytes);
/// Throws std::runtime_error if the data is damaged or inflates to more than `mostBytes`.
std::string inflate(std::string_view bytes, std::size_t mostBytes);
/// Like inflate(), but for data with a gzip header.
std::string gunzip(std::string_view bytes, std::size_t mostBytes);
