#include "runtime/drawing/webp.h"

#include "runtime/drawing/imageFiles.h"

Bitmap decodeWebp(std::string_view, std::string_view file)
{
    refuseImage(file, "it is neither PNG nor JPEG");
}
