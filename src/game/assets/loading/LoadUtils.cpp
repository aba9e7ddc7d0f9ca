/*
 * Decides where a content file is loaded from, builds its download URL and converts images to and
 * from the cache format. The order of sources depends on the platform, the bundled folder, the
 * storage of earlier downloads and the asset index. For the image format, serializeBitmapData()
 * and extractSerializedFormat() must agree on the header, which addNumber() writes and
 * readNumber() reads.
 */
#include "game/assets/loading/LoadUtils.h"

#include "game/Constants.h"
#include "game/assets/AssetsManager.h"
#include "game/assets/index/AssetIndexManager.h"
#include "game/assets/loading/LoadManager.h"
#include "game/platform/InternalStorageAPI.h"
#include "game/platform/PlatformServices.h"
#include "runtime/storage/deflate.h"

namespace {

struct LocalAssets {
    bool used;
    std::string_view folder; // or part of a path
};

constexpr std::array localAssets{
    LocalAssets{Constants::USE_LOCAL_ASSETS, "720/atlases"},
    LocalAssets{Constants::USE_LOCAL_ASSETS, "480/atlases"},
    LocalAssets{Constants::USE_LOCAL_ASSETS, "particles"},
    LocalAssets{Constants::USE_LOCAL_SKINS_ASSETS, "720/skins"},
    LocalAssets{Constants::USE_LOCAL_SKINS_ASSETS, "480/skins"},
    LocalAssets{Constants::USE_LOCAL_IMAGES_ASSETS, "720/images"},
    LocalAssets{Constants::USE_LOCAL_IMAGES_ASSETS, "480/images"},
    LocalAssets{Constants::USE_LOCAL_IMAGES_ASSETS, "backgrounds"},
    LocalAssets{Constants::USE_LOCAL_ANIMATION_ASSETS, "720/animations"},
    LocalAssets{Constants::USE_LOCAL_ANIMATION_ASSETS, "480/animations"},
    LocalAssets{Constants::USE_LOCAL_SOUND_ASSETS, "sounds/"},
};

constexpr std::size_t SIZE_BYTES = 8; // width and height

// Bitmaps are limited to LONGEST_SIDE * LONGEST_SIDE / 4 pixels, at four bytes each.
constexpr std::size_t MOST_BYTES = SIZE_BYTES + std::size_t(Bitmap::LONGEST_SIDE) * Bitmap::LONGEST_SIDE;

void addNumber(std::string& bytes, int number)
{
    // Writes the highest byte first: 720 is 0x2D0 and becomes the bytes 00 00 02 D0.
    for (int shift = 24; shift >= 0; shift -= 8)
        bytes += char(number >> shift);
}

int readNumber(std::string_view bytes)
{
    std::uint32_t number = 0;
    // The cast to an unsigned byte matters where char is signed: a byte such as D0 would otherwise
    // be extended with one bits and overwrite the higher bytes.
    for (const char byte : bytes.substr(0, 4))
        number = number << 8 | std::uint8_t(byte);
    return int(number);
}

}

std::vector<LoadUtils::LoadType> LoadUtils::getLoaderPreferenceQueue(const std::string& uri)
{
    const bool packaged = LoadManager::instance()->applicationFolder()->exists(uri);
    // The canvas edition does not consult the cache, and uses a bundled file as a fallback.
    if (PlatformServices::isCanvas())
        return packaged ? std::vector{REMOTE_LOAD, LOCAL_LOAD} : std::vector{REMOTE_LOAD};
    const bool cached = InternalStorageAPI::instance()->exists(uri);
    const bool upToDate = AssetsManager::instance()->assetIndexManager()->cachedFileIsUpToDate(uri);
    std::vector<LoadType> queue;
    if (cached && upToDate)
        queue.push_back(CACHED_LOAD);
    if (packaged)
        queue.push_back(LOCAL_LOAD);
    queue.push_back(REMOTE_LOAD);
    // An outdated copy is the last resort. A bundled file with an outdated cached copy gives
    // LOCAL_LOAD, REMOTE_LOAD, CACHED_LOAD; with a current copy it gives CACHED_LOAD, LOCAL_LOAD,
    // REMOTE_LOAD.
    if (cached && !upToDate)
        queue.push_back(CACHED_LOAD);
    return queue;
}

std::string LoadUtils::getRemoteURI(const AssetIndexEntry& version)
{
    // The timestamp and size are joined without a separator, so timestamp 1700 and size 52 give
    // "?res=170052".
    const std::string address = Constants::assetsURL()
        + (version.cdnPath.empty() ? "last-cdn/" : version.cdnPath) + version.path
        + "?res=" + std::to_string(version.timestamp) + std::to_string(version.size);
    AssetsManager::deployToSosTrace("load resource path: " + address);
    return address;
}

bool LoadUtils::isLocalAsset(std::string_view uri)
{
    // Matches the folder anywhere in the path, not just at its start.
    return std::ranges::any_of(localAssets,
        [uri](const LocalAssets& each) { return each.used && uri.find(each.folder) != uri.npos; });
}

std::string LoadUtils::serializeBitmapData(const Bitmap& bitmap)
{
    std::string bytes;
    addNumber(bytes, bitmap.width);
    addNumber(bytes, bitmap.height);
    return bytes + bitmap.toArgb();
}

std::optional<Bitmap> LoadUtils::extractSerializedFormat(std::string_view data)
{
    if (!data.starts_with(SERIALIZED_FORMAT_PREFIX))
        return {};
    const std::string bytes = inflate(data.substr(SERIALIZED_FORMAT_PREFIX.size()), MOST_BYTES);
    // Without this check, the substr() calls below could start past the end.
    if (bytes.size() < SIZE_BYTES)
        throw std::runtime_error("The cached image has no size header");
    const std::string_view rest = bytes;
    // The width is in bytes 0 to 3, the height in bytes 4 to 7, and the pixels start at byte 8.
    return Bitmap::fromArgb(readNumber(rest), readNumber(rest.substr(4)), rest.substr(SIZE_BYTES));
}
