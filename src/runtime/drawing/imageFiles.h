// Helpers shared by the image decoders.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Throws std::runtime_error with the file name and the reason.
[[noreturn]] void refuseImage(std::string_view file, std::string_view reason);

/// Returns what is wrong with an image's size, or null: it may exceed our limits, or be implausible for a file of that
/// many bytes.
const char* imageSizeError(unsigned width, unsigned height, std::size_t bytes);

/// Decodes the formats that only web pages get. Returns nothing for other formats, and always on a desktop.
std::optional<Bitmap> decodeOtherFormat(std::string_view bytes, std::string_view file);
