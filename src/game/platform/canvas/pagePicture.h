// Pictures of the game for the web page around it.
#pragma once
#include "runtime/drawing/Bitmap.h"

/// Slightly blurred, as Base64 of a JPEG file. The page reads from a text that begins with "||||ERROR" what went wrong
/// while the picture was taken.
std::string pagePicture(const std::function<Bitmap()>& take);

/// On black, half as wide and half as high; an odd last row or column is left out.
Bitmap halved(const Bitmap& bitmap);
/// Each pixel becomes the mean of itself and its neighbours, three times over.
void blur(Bitmap& bitmap);
