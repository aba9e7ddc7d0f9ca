// A stand-in for the system share sheet.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Saves the image and the text, followed by the link `address`, as files in the player's downloads folder. Opens that
/// folder and shows the file names in a system dialog. With an image, this happens a moment later, because a worker
/// compresses it.
void share(const std::string& text, const Bitmap* image = nullptr, const std::string& address = {});
