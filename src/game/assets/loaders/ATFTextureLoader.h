// The picture of an atlas. Whatever its file is called, it holds a PNG or a JPEG.
#pragma once
#include "game/assets/loaders/DecodingLoader.h"

class ATFTextureLoader : public DecodingLoader<Bitmap> {
public:
    explicit ATFTextureLoader(std::string uri)
        : DecodingLoader(std::move(uri), [](const std::string& bytes, const std::string& file) {
            return decodePicture(bytes, file);
        }, "Error while uploading ATF data : ")
    {
    }
};
