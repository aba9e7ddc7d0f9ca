// Loads one image from a PNG, a JPEG or the cache format that LoadUtils describes.
#pragma once
#include "game/assets/loaders/PictureLoader.h"

struct ImageFile {
    Bitmap bitmapData;
    std::string serialized; // the bytes to cache; empty if read from the cache
};

class ImageAssetLoader : public PictureLoader<ImageFile> {
public:
    /// If a width and a height are given, in pixels, the image is scaled until it fills an area of this size. It keeps
    /// its aspect ratio, so it may end up wider or higher than the area.
    explicit ImageAssetLoader(std::string uri, double coveredWidth = 0, double coveredHeight = 0);

private:
    bool shouldCache() const override;
    void getBinaryData(const Callback<std::string&>& done) override;
};
