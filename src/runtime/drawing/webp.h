// WebP decoding. Only web pages get images in this format.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Throws std::runtime_error, naming `file`, if it is damaged or too large. The desktop refuses every file.
Bitmap decodeWebp(std::string_view bytes, std::string_view file);
