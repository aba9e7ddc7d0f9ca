// Screenshots of the game for the embedding web page.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Calls `take` for a screenshot, blurs it slightly and returns it as Base64 JPEG. On failure, returns the error text
/// prefixed with "||||ERROR".
std::string pageScreenshot(const std::function<Bitmap()>& take);

/// Downscales to half size on a black background, dropping an odd last row or column. For a smaller page
/// screenshot, call this in `take`.
Bitmap halved(const Bitmap& bitmap);
/// Applies a box blur three times.
void blur(Bitmap& bitmap);
