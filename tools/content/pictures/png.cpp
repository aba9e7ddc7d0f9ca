// Encodes images as PNG files that are as small as lossless compression allows. Every player downloads them.
#include "Surface.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <libdeflate.h>
#include <memory>
#include <vector>

namespace {

using Bytes = std::vector<std::uint8_t>;

constexpr int PAETH = 4; // the last of the filters, which are numbered from 0
constexpr int ADAPTIVE = PAETH + 1; // chooses a filter for each row
constexpr int TRIAL_LEVEL = 5, FINAL_LEVEL = 11;

/// The pixels with straight alpha. Opaque images have three channels, others four.
struct Pixels {
    explicit Pixels(const Surface& surface)
    {
        cairo_surface_flush(surface.get());
        const int width = surface.width();
        const unsigned char* data = cairo_image_surface_get_data(surface.get());
        std::vector<std::uint32_t> all;
        for (int y = 0; y < surface.height(); ++y) {
            const auto* row = reinterpret_cast<const std::uint32_t*>(
                data + std::ptrdiff_t(y) * cairo_image_surface_get_stride(surface.get()));
            all.insert(all.end(), row, row + width);
        }
        const bool opaque = std::ranges::all_of(all, [](std::uint32_t pixel) { return pixel >> 24 == 255; });
        channels = opaque ? 3 : 4;
        rowBytes = std::size_t(width * channels);
        bytes.reserve(all.size() * std::size_t(channels));
        for (const std::uint32_t pixel : all) {
            const std::uint32_t alpha = pixel >> 24;
            for (const int shift : {16, 8, 0}) {
                const std::uint32_t value = pixel >> shift & 0xff;
                bytes.push_back(std::uint8_t(alpha ? (value * 255 + alpha / 2) / alpha : 0));
            }
            if (!opaque)
                bytes.push_back(std::uint8_t(alpha));
        }
    }

    int channels;
    std::size_t rowBytes;
    Bytes bytes;
};

int paeth(int left, int up, int upperLeft)
{
    const int guess = left + up - upperLeft;
    const int a = std::abs(guess - left), b = std::abs(guess - up), c = std::abs(guess - upperLeft);
    return a <= b && a <= c ? left : b <= c ? up : upperLeft;
}

/// Writes the filter's number and the filtered row.
void filterRow(const Pixels& pixels, std::size_t y, int filter, std::uint8_t* out)
{
    const std::uint8_t* row = pixels.bytes.data() + y * pixels.rowBytes;
    const std::uint8_t* above = y > 0 ? row - pixels.rowBytes : nullptr;
    const auto before = std::size_t(pixels.channels);
    *out++ = std::uint8_t(filter);
    for (std::size_t x = 0; x < pixels.rowBytes; ++x) {
        const int left = x >= before ? row[x - before] : 0, up = above ? above[x] : 0;
        const int upperLeft = above && x >= before ? above[x - before] : 0;
        const std::array predictions{
            0, left, up, (left + up) / 2, filter == PAETH ? paeth(left, up, upperLeft) : 0};
        out[x] = std::uint8_t(row[x] - predictions[std::size_t(filter)]);
    }
}

/// Small values, positive or negative, compress well.
long sizeOfValues(const Bytes& row)
{
    long sum = 0;
    for (std::size_t i = 1; i < row.size(); ++i)
        sum += std::abs(std::int8_t(row[i]));
    return sum;
}

Bytes applyFilter(const Pixels& pixels, int filter)
{
    const std::size_t rows = pixels.rowBytes ? pixels.bytes.size() / pixels.rowBytes : 0,
                      size = pixels.rowBytes + 1;
    Bytes filtered(rows * size), trial(size);
    for (std::size_t y = 0; y < rows; ++y) {
        std::uint8_t* out = filtered.data() + y * size;
        if (filter != ADAPTIVE) {
            filterRow(pixels, y, filter, out);
            continue;
        }
        long best = -1;
        for (int each = 0; each <= PAETH; ++each) {
            filterRow(pixels, y, each, trial.data());
            const long sum = sizeOfValues(trial);
            if (best < 0 || sum < best) {
                best = sum;
                std::ranges::copy(trial, out);
            }
        }
    }
    return filtered;
}

std::string compress(const Bytes& bytes, int level)
{
    const std::unique_ptr<libdeflate_compressor, decltype(&libdeflate_free_compressor)> compressor(
        libdeflate_alloc_compressor(level), libdeflate_free_compressor);
    std::string compressed(libdeflate_zlib_compress_bound(compressor.get(), bytes.size()), '\0');
    compressed.resize(libdeflate_zlib_compress(
        compressor.get(), bytes.data(), bytes.size(), compressed.data(), compressed.size()));
    return compressed;
}

std::string number(std::uint32_t value)
{
    return {char(value >> 24), char(value >> 16), char(value >> 8), char(value)};
}

std::string chunk(const std::string& type, const std::string& content)
{
    const std::string checked = type + content;
    return number(std::uint32_t(content.size())) + checked
        + number(libdeflate_crc32(0, checked.data(), checked.size()));
}

}

std::string png(const Surface& surface)
{
    const Pixels pixels(surface);
    Bytes best;
    std::size_t smallest = SIZE_MAX;
    for (int filter = 0; filter <= ADAPTIVE; ++filter) {
        Bytes filtered = applyFilter(pixels, filter);
        if (const std::size_t size = compress(filtered, TRIAL_LEVEL).size(); size < smallest) {
            smallest = size;
            best = std::move(filtered);
        }
    }
    const char colorType = pixels.channels == 3 ? 2 : 6;
    const std::string header = number(std::uint32_t(surface.width()))
        + number(std::uint32_t(surface.height())) + std::string{8, colorType, 0, 0, 0};
    return "\x89PNG\r\n\x1a\n" + chunk("IHDR", header) + chunk("IDAT", compress(best, FINAL_LEVEL))
        + chunk("IEND", "");
}
