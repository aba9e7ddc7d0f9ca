// Where a file of the content may be had, and how pictures are kept on the device.
#pragma once
#include "runtime/drawing/Bitmap.h"

struct LoadUtils {
    enum LoadType {
        CACHED_LOAD, // kept from an earlier run
        LOCAL_LOAD, // came with the program
        REMOTE_LOAD, // from the content host
    };

    /// The places to try, the best one first. On the web there is only the host.
    static std::vector<LoadType> getLoaderPreferenceQueue(const std::string& uri);
    /// The file's address on the content host. Each version has an address of its own.
    static std::string getRemoteURI(const std::string& uri);
    /// Whether a folder of the developers stands in for the host.
    static bool isLocalAsset(std::string_view uri);

    // A kept picture is "kvtm", then in raw DEFLATE its width, its height, and its pixels as alpha, red, green, blue. So
    // it is read without decoding a PNG. All numbers begin with their highest byte.

    /// What is to be compressed.
    static std::string serializeBitmapData(const Bitmap& bitmap);
    static constexpr std::string_view SERIALIZED_FORMAT_PREFIX = "kvtm";
    /// None for other files. Throws std::runtime_error when the bytes are damaged.
    static std::optional<Bitmap> extractSerializedFormat(std::string_view data);
};
