#include "runtime/drawing/jpeg.h"

#include <jpeglib.h>

namespace {

[[noreturn]] void fail(j_common_ptr codec)
{
    std::array<char, JMSG_LENGTH_MAX> reason{};
    codec->err->format_message(codec, reason.data());
    throw std::runtime_error(std::string("Cannot write a JPEG picture: ") + reason.data());
}

}

std::string encodeJpeg(const Bitmap& bitmap, int quality)
{
    jpeg_error_mgr errors;
    jpeg_compress_struct codec{};
    codec.err = jpeg_std_error(&errors);
    errors.error_exit = fail;
    jpeg_create_compress(&codec);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    const auto release = [&](void*) {
        jpeg_destroy_compress(&codec);
        std::free(bytes);
    };
    const std::unique_ptr<void, decltype(release)> guard(&codec, release);

    jpeg_mem_dest(&codec, &bytes, &size);
    codec.image_width = JDIMENSION(bitmap.width);
    codec.image_height = JDIMENSION(bitmap.height);
    codec.input_components = 4;
    codec.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&codec);
    jpeg_set_quality(&codec, quality, TRUE);
    jpeg_start_compress(&codec, TRUE);
    for (int y = 0; y < bitmap.height; ++y) {
        JSAMPROW row = const_cast<JSAMPROW>(bitmap.at(0, y));
        jpeg_write_scanlines(&codec, &row, 1);
    }
    jpeg_finish_compress(&codec);
    return {reinterpret_cast<const char*>(bytes), size};
}
