#include "runtime/drawing/Bitmap.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    try {
        const Bitmap bitmap = decodeBitmap({reinterpret_cast<const char*>(data), size});
        if (bitmap.pixels.size() != std::size_t(bitmap.width) * std::size_t(bitmap.height) * 4)
            std::abort();
    } catch (const std::runtime_error&) {
    }
    return 0;
}
