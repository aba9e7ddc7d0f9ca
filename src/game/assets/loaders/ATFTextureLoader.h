// Loads an atlas texture. The file's extension is .atf, but it holds a PNG or JPEG.
#pragma once
#include "game/assets/loaders/DecodingLoader.h"

class ATFTextureLoader : public DecodingLoader<Bitmap> {
public:
    explicit ATFTextureLoader(std::string uri)
        : DecodingLoader(std::move(uri), [](const std::string& bytes, const std::string& file) {
            return decodeBitmap(bytes, file);
        }, "Error while uploading ATF data : ")
    {
    }
};
