// Loads and parses an animation bundle. Names in the code call such a bundle GAF. ClipReader.h describes the file
// format. MovieClipAsset creates the animation's timelines from the result.
#pragma once
#include "game/assets/loaders/PictureLoader.h"
#include "runtime/clips/ClipReader.h"

class GAFBundleLoader : public PictureLoader<ClipReader> {
public:
    explicit GAFBundleLoader(std::string uri)
        : PictureLoader(std::move(uri), [](const std::string& bytes, const std::string& file) {
            return ClipReader(bytes, file);
        }, "zipToGAFAssetConverter.convert error : ")
    {
    }
};
