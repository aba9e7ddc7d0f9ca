// A stand-in for the system share sheet.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Saves the image and the text as files in playerFolder, opens that folder and shows the file names in a
/// system dialog. The image is compressed on a worker, so its files appear a moment later.
void share(const std::string& text, const Bitmap* picture = nullptr, const std::string& address = {});
