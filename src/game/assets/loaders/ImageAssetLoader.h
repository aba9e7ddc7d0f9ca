// A single picture, from a PNG or JPEG file or as the device keeps it.
#pragma once
#include "game/assets/loaders/DecodingLoader.h"

struct ImageFile {
    Bitmap bitmapData;
    std::string serialized; // to be kept on the device; empty when it comes from there
};

class ImageAssetLoader : public DecodingLoader<ImageFile> {
public:
    /// With a size, the picture is scaled so that it covers as much.
    explicit ImageAssetLoader(std::string uri, double coveredWidth = 0, double coveredHeight = 0);

private:
    bool shouldCache() const override;
    void getBinaryData(const Callback<std::string&>& done) override;
};
