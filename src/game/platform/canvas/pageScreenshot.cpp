#include "game/platform/canvas/pageScreenshot.h"

#include "runtime/drawing/jpeg.h"
#include "runtime/storage/digest.h"

namespace {

constexpr int CHANNELS = 4;

/// Blurs one row or column, whose pixels are `step` bytes apart. Pixels beyond its ends count as 0.
void blurLine(std::uint8_t* line, int count, std::size_t step)
{
    for (int channel = 0; channel < CHANNELS; ++channel) {
        std::uint8_t* value = line + channel;
        int before = 0;
        for (int i = 0; i < count; ++i, value += step) {
            const int own = *value, after = i + 1 < count ? value[step] : 0;
            *value = std::uint8_t((before + own + after) / 3);
            before = own;
        }
    }
}

}

std::string pageScreenshot(const std::function<Bitmap()>& take)
try {
    constexpr int quality = 80;
    Bitmap bitmap = take();
    blur(bitmap);
    return base64(encodeJpeg(bitmap, quality));
} catch (const std::exception& error) {
    return "||||ERROR. Error||\n" + std::string(error.what()) + "||\n";
}

Bitmap halved(const Bitmap& bitmap)
{
    Bitmap small(bitmap.width / 2, bitmap.height / 2);
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x) {
            const std::uint8_t *above = bitmap.at(2 * x, 2 * y), *below = bitmap.at(2 * x, 2 * y + 1);
            std::uint8_t* pixel = small.at(x, y);
            for (int i = 0; i < CHANNELS - 1; ++i)
                pixel[i] =
                    std::uint8_t((above[i] + above[i + CHANNELS] + below[i] + below[i + CHANNELS]) / 4);
            pixel[CHANNELS - 1] = 255;
        }
    return small;
}

void blur(Bitmap& bitmap)
{
    for (int pass = 0; pass < 3; ++pass) {
        for (int y = 0; y < bitmap.height; ++y)
            blurLine(bitmap.at(0, y), bitmap.width, CHANNELS);
        for (int x = 0; x < bitmap.width; ++x)
            blurLine(bitmap.at(x, 0), bitmap.height, std::size_t(bitmap.width) * CHANNELS);
    }
}
