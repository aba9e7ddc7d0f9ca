#include "runtime/drawing/imageFiles.h"

#include "runtime/drawing/jpeg.h"

void refuseImage(std::string_view file, std::string_view reason)
{
    throw std::runtime_error("Cannot read " + std::string(file) + ": " + std::string(reason));
}

const char* imageSizeError(unsigned width, unsigned height, std::size_t bytes)
{
    constexpr std::uint64_t longest = Bitmap::LONGEST_SIDE, most = longest * longest / 4;
    // Uncompressed, a byte holds at most eight pixels. PNG compresses at most about 1000:1.
    constexpr std::uint64_t maxPixelsPerByte = 10000;
    const std::uint64_t pixels = std::uint64_t(width) * height;
    if (width > longest || height > longest || pixels > most)
        return "the image is too large";
    if (pixels == 0 || pixels > bytes * maxPixelsPerByte)
        return "the size of the image is wrong";
    return nullptr;
}

Bitmap decodeBitmap(std::string_view bytes, std::string_view file)
{
    if (bytes.starts_with("\x89PNG"))
        return decodePng(bytes, file);
    if (bytes.starts_with("\xff\xd8"))
        return decodeJpeg(bytes, file);
    if (std::optional<Bitmap> bitmap = decodeOtherFormat(bytes, file))
        return std::move(*bitmap);
    refuseImage(file, "it is neither PNG nor JPEG");
}
