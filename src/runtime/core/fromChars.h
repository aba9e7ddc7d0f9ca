// std::from_chars() for double, which the standard library of browsers doesn't have yet.
#pragma once
#include <charconv>

#ifdef __cpp_lib_to_chars
using std::from_chars;
#else
std::from_chars_result from_chars(const char* first, const char* last, double& value);
#endif
