// The device's way to pass something on to other people.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// On a desktop, picture and text become files in the player's folder, which is then shown. A sheet names the files.
void share(const std::string& text, const Bitmap* picture = nullptr, const std::string& address = {});
