// Loads and parses an animation bundle. The ClipBundle is built from the result on first use.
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
