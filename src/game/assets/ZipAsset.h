// Loads and decodes a zip archive of sounds, such as an announcer's voice pack.
#pragma once
#include "game/assets/loaders/DecodingLoader.h"
#include "runtime/sound/Sound.h"

class ZipAsset : public DecodingLoader<std::vector<NamedSound>> {
public:
    explicit ZipAsset(std::string uri)
        : DecodingLoader(std::move(uri), [](const std::string& bytes, const std::string&) {
            return decodeSoundPack(bytes);
        }, "Error while uploading ZIP data : ")
    {
    }
};
