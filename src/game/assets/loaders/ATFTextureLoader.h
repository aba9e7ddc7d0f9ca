// Loads an atlas texture. The file holds a PNG or JPEG, whatever its extension.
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
