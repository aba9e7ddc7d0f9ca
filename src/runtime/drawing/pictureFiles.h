// What the readers of picture files share.
#pragma once
#include "runtime/drawing/Bitmap.h"

[[noreturn]] void refusePicture(std::string_view file, std::string_view reason);

/// Throws when a file of so many bytes cannot hold a picture of that size, or nobody wants one.
void checkPictureSize(unsigned width, unsigned height, std::size_t bytes, std::string_view file);
