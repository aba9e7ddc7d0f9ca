// JPEG encoding and decoding.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Quality is 1 to 100. Transparent pixels become black.
std::string encodeJpeg(const Bitmap& bitmap, int quality);

/// Decodes a JPEG file. Throws std::runtime_error if that fails or if the image is too large. `file` is only used in
/// the error message.
Bitmap decodeJpeg(std::string_view bytes, std::string_view file = "a picture");
