#include "runtime/drawing/jpeg.h"

#include <jpeglib.h>

namespace {

std::vector<std::uint8_t> firstPixel(std::string bytes, unsigned& width, unsigned& height)
{
    jpeg_error_mgr errors;
    jpeg_decompress_struct codec{};
    codec.err = jpeg_std_error(&errors);
    jpeg_create_decompress(&codec);
    jpeg_mem_src(&codec, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&codec, TRUE);
    jpeg_start_decompress(&codec);
    width = codec.output_width;
    height = codec.output_height;
    std::vector<std::uint8_t> row(width * 3);
    JSAMPROW target = row.data();
    jpeg_read_scanlines(&codec, &target, 1);
    jpeg_destroy_decompress(&codec);
    row.resize(3);
    return row;
}

TEST(JpegTest, roundTripKeepsSizeAndColour)
{
    Bitmap bitmap(40, 30);
    for (std::size_t i = 0; i < bitmap.pixels.size(); i += 4)
        std::ranges::copy(std::array{200, 100, 50, 255}, &bitmap.pixels[i]);
    unsigned width = 0;
    unsigned height = 0;
    const std::vector<std::uint8_t> pixel = firstPixel(encodeJpeg(bitmap, 90), width, height);
    EXPECT_EQ(width, 40U);
    EXPECT_EQ(height, 30U);
    EXPECT_NEAR(pixel[0], 200, 3);
    EXPECT_NEAR(pixel[1], 100, 3);
    EXPECT_NEAR(pixel[2], 50, 3);
    EXPECT_THROW(encodeJpeg(Bitmap(), 90), std::runtime_error);
}

}
