// The clips that belong together, taken apart. The first to need them makes the bundle.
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
