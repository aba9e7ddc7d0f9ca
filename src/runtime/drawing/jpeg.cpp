#include "runtime/drawing/jpeg.h"

#include "runtime/drawing/imageFiles.h"

#include <jerror.h>
#include <jpeglib.h>

namespace {

[[noreturn]] void fail(j_common_ptr codec)
{
    std::array<char, JMSG_LENGTH_MAX> reason{};
    codec->err->format_message(codec, reason.data());
    throw std::runtime_error(reason.data());
}

// Treats a truncated file as an error; libjpeg would pad it with grey.
void warn(j_common_ptr codec, int level)
{
    if (level < 0 && (codec->err->msg_code == JWRN_JPEG_EOF || codec->err->msg_code == JWRN_HIT_MARKER))
        fail(codec);
}

// Limits progressive scans: a damaged file could request thousands.
void countScans(j_common_ptr codec)
{
    constexpr int mostScans = 100;
    if (reinterpret_cast<j_decompress_ptr>(codec)->input_scan_number > mostScans)
        throw std::runtime_error("it has too many scans");
}

class Decoder {
public:
    explicit Decoder(std::string_view bytes)
    {
        codec.err = jpeg_std_error(&errors_);
        errors_.error_exit = fail;
        errors_.emit_message = warn;
        jpeg_create_decompress(&codec);
        progress_.progress_monitor = countScans;
        codec.progress = &progress_;
        codec.mem->max_memory_to_use = 256 << 20;
        jpeg_mem_src(&codec, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    }

    ~Decoder() { jpeg_destroy_decompress(&codec); }

    Decoder(const Decoder&) = delete;
    Decoder& operator=(const Decoder&) = delete;

    jpeg_decompress_struct codec{};

private:
    jpeg_error_mgr errors_;
    jpeg_progress_mgr progress_{};
};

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

Bitmap decodeJpeg(std::string_view bytes, std::string_view file)
{
    try {
        Decoder decoder(bytes);
        auto& codec = decoder.codec;
        jpeg_read_header(&codec, TRUE);
        if (const char* error = imageSizeError(codec.image_width, codec.image_height, bytes.size()))
            throw std::runtime_error(error);
        codec.out_color_space = JCS_EXT_RGBA;
        jpeg_start_decompress(&codec);
        Bitmap bitmap(int(codec.output_width), int(codec.output_height));
        while (codec.output_scanline < codec.output_height) {
            JSAMPROW row = bitmap.at(0, int(codec.output_scanline));
            jpeg_read_scanlines(&codec, &row, 1);
        }
        jpeg_finish_decompress(&codec);
        return bitmap;
    } catch (const std::runtime_error& error) {
        refuseImage(file, error.what());
    }
}
