// JPEG encoding and decoding.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Quality is 1 to 100. Transparent pixels become black.
std::string encodeJpeg(const Bitmap& bitmap, int quality);

/// Like decodeBitmap(), but for JPEG only.
Bitmap decodeJpeg(std::string_view bytes, std::string_view file = "a picture");
