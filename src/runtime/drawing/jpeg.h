// Pictures as cameras and other people send them.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// From quality 1 to 100. What is clear becomes black.
std::string encodeJpeg(const Bitmap& bitmap, int quality);

/// As decodePicture(), for this kind only.
Bitmap decodeJpeg(std::string_view bytes, std::string_view file = "a picture");
