// Pictures to be sent to others.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// From quality 1 to 100. What is clear becomes black.
std::string encodeJpeg(const Bitmap& bitmap, int quality);
