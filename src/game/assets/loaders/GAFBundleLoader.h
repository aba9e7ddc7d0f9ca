// Loads and parses the file of an animation bundle. ClipReader.h describes its format, called GAF in names.
// MovieClipAsset builds its timelines from the result.
#pragma once
#include "game/assets/loaders/DecodingLoader.h"
#include "runtime/clips/ClipReader.h"

class GAFBundleLoader : public DecodingLoader<ClipReader> {
public:
    explicit GAFBundleLoader(std::string uri)
        : DecodingLoader(std::move(uri), [](const std::string& bytes, const std::string& file) {
            return ClipReader(bytes, file);
        }, "zipToGAFAssetConverter.convert error : ")
    {
    }
};
