#include "runtime/storage/deflate.h"

#include <limits>
#include <zlib.h>

namespace {

constexpr int rawWindow = -15, gzipWindow = 31;

void feed(z_stream& stream, std::string_view bytes)
{
    if (bytes.size() > std::numeric_limits<uInt>::max())
        throw std::runtime_error("The data is too large for one zlib call");
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
}

std::string inflate(std::string_view bytes, std::size_t mostBytes, int window)
{
    z_stream stream{};
    feed(stream, bytes);
    if (inflateInit2(&stream, window) != Z_OK)
        throw std::bad_alloc();
    std::string unpacked;
    std::array<char, 1 << 16> buffer;
    int result = Z_OK;
    while (result == Z_OK && unpacked.size() <= mostBytes) {
        stream.next_out = reinterpret_cast<Bytef*>(buffer.data());
        stream.avail_out = uInt(buffer.size());
        result = inflate(&stream, Z_NO_FLUSH);
        unpacked.append(buffer.data(), buffer.size() - stream.avail_out);
        if (result == Z_STREAM_END && window == gzipWindow && stream.avail_in > 0)
            result = inflateReset(&stream); // a gzip file may have several parts
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END || unpacked.size() > mostBytes)
        throw std::runtime_error("The compressed data is damaged or its unpacked size exceeds the limit");
    return unpacked;
}

}

std::string deflate(std::string_view bytes)
{
    z_stream stream{};
    feed(stream, bytes);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, rawWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    std::string packed(deflateBound(&stream, uLong(bytes.size())), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    const int result = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (result != Z_STREAM_END)
        throw std::runtime_error("Compression failed");
    return packed;
}

std::string inflate(std::string_view bytes, std::size_t mostBytes)
{
    return inflate(bytes, mostBytes, rawWindow);
}

std::string gunzip(std::string_view bytes, std::size_t mostBytes)
{
    return inflate(bytes, mostBytes, gzipWindow);
}
