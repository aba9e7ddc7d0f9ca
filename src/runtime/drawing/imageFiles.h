// Helpers shared by the image decoders.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Throws std::runtime_error with the file name and the reason.
[[noreturn]] void refuseImage(std::string_view file, std::string_view reason);

/// Throws if the size exceeds our limits or is implausible for a file of that many bytes.
void checkImageSize(unsigned width, unsigned height, std::size_t bytes, std::string_view file);
