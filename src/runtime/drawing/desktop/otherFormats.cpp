#include "runtime/drawing/imageFiles.h"

std::optional<Bitmap> decodeOtherFormat(std::string_view, std::string_view)
{
    return {};
}
