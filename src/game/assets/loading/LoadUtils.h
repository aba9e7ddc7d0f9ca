// Content sources, and the cache format for images.
#pragma once
#include "game/assets/index/AssetIndexEntry.h"
#include "runtime/drawing/Bitmap.h"

/// A `uri` is the path of a content file, such as "720/images/NAME.png".
struct LoadUtils {
    enum LoadType {
        CACHED_LOAD, // cached in an earlier run
        LOCAL_LOAD, // bundled with the program
        REMOTE_LOAD, // from the content host
    };

    /// Returns the sources to try, best first. The canvas and standalone editions prefer the content host.
    static std::vector<LoadType> getLoaderPreferenceQueue(const std::string& uri);
    /// Returns a file's URL on the content host. Each new version of the file has a new URL.
    static std::string getRemoteURI(const AssetIndexEntry& version);
    /// Whether REMOTE_LOAD reads this file from a local folder instead of downloading it. For development only: the
    /// USE_LOCAL_... constants in Constants.h select the files.
    static bool isLocalAsset(std::string_view uri);

    // A cached image is "kvtm" followed by raw DEFLATE of its width, height and ARGB pixels, which avoids decoding a
    // PNG. Numbers are big-endian.

    /// Returns the width, height and pixels in this format, but not yet compressed and without the prefix.
    static std::string serializeBitmapData(const Bitmap& bitmap);
    static constexpr std::string_view SERIALIZED_FORMAT_PREFIX = "kvtm";
    /// Returns nothing for other formats. Throws std::runtime_error if the data is corrupt.
    static std::optional<Bitmap> extractSerializedFormat(std::string_view data);
};
