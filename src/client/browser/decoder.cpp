// The page's second program. It decodes images and animations in a worker, so that they don't delay the game's frames.
#include "runtime/clips/ClipReader.h"
#include "runtime/drawing/decodeAhead.h"

#include <emscripten/em_js.h>

using Decode = void (*)(const char* file, std::size_t size);

EM_JS_DEPS(files, "$getWasmTableEntry");

EM_JS(void, receiveFiles, (Decode decode), { imageDecoder.serve(getWasmTableEntry(decode)); });

EM_JS(void, sendAnswer,
    (int width, int height, const std::uint8_t* image, const char* file, std::size_t fileSize,
        const char* bytes, std::size_t size),
    {
        imageDecoder.answer(width, height, HEAPU8.slice(image, image + 4 * width * height),
            HEAPU8.slice(file, file + fileSize), HEAPU8.slice(bytes, bytes + size));
    });

namespace {

DecodedFile decode(std::string_view file)
{
    try {
        return file.starts_with("PK") ? ClipReader(file, "").pack() : DecodedFile{decodeBitmap(file), ""};
    } catch (const std::exception&) { // also if the memory isn't enough
        return {}; // the game will report the error
    }
}

}

int main()
{
    receiveFiles([](const char* file, std::size_t size) {
        const auto [image, rest] = decode({file, size});
        // The game has the file of an image, but not that in an archive.
        const std::string_view source = image.source ? *image.source : std::string_view();
        sendAnswer(image.width, image.height, image.pixels.data(), source.data(), source.size(), rest.data(),
            rest.size());
    });
}
