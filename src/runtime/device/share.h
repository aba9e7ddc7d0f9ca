// A stand-in for the system share sheet.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Saves the image and the text as files in the player's folder, opens that folder and names the files in a sheet.
void share(const std::string& text, const Bitmap* picture = nullptr, const std::string& address = {});
