#include "runtime/drawing/imageFiles.h"

#include <webp/decode.h>

std::optional<Bitmap> decodeOtherFormat(std::string_view bytes, std::string_view file)
{
    if (!bytes.starts_with("RIFF"))
        return {};
    const auto* data = reinterpret_cast<const std::uint8_t*>(bytes.data());
    WebPDecoderConfig config;
    if (!WebPInitDecoderConfig(&config)
        || WebPGetFeatures(data, bytes.size(), &config.input) != VP8_STATUS_OK)
        refuseImage(file, "it is not a WebP picture");
    const int width = config.input.width, height = config.input.height;
    if (const char* error = imageSizeError(unsigned(width), unsigned(height), bytes.size()))
        refuseImage(file, error);
    Bitmap bitmap(width, height);
    config.output.colorspace = MODE_rgbA; // premultiplied
    config.output.is_external_memory = 1;
    config.output.u.RGBA = {bitmap.pixels.data(), width * 4, bitmap.pixels.size()};
    if (WebPDecode(data, bytes.size(), &config) != VP8_STATUS_OK)
        refuseImage(file, "the WebP picture is damaged");
    return bitmap;
}
