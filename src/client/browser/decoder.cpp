// The page's second program. It decodes images and animations in a worker, so that they don't delay the game's frames.
#include "runtime/clips/ClipReader.h"
#include "runtime/drawing/decodeAhead.h"

#include <emscripten/em_js.h>

using Decode = void (*)(const char* file, std::size_t size);

// clang-format off
EM_JS_DEPS(files, "$getWasmTableEntry");

EM_JS(void, receiveFiles, (Decode decode), {
    onmessage = ({data}) => {
        const file = _malloc(data.length);
        HEAPU8.set(data, file);
        getWasmTableEntry(decode)(file, data.length);
        _free(file);
    };
});

EM_JS(void, answer, (int width, int height, const std::uint8_t* image, const char* bytes, std::size_t size), {
    const pixels = HEAPU8.slice(image, image + 4 * width * height);
    const rest = HEAPU8.slice(bytes, bytes + size);
    postMessage({width, height, pixels, rest}, [pixels.buffer, rest.buffer]);
});
// clang-format on

namespace {

DecodedFile decode(std::string_view file)
{
    try {
        return file.starts_with("PK") ? ClipReader(file, "").pack() : DecodedFile{decodeBitmap(file), ""};
    } catch (const std::runtime_error&) {
        return {}; // the game will report the error
    }
}

}

int main()
{
    receiveFiles([](const char* file, std::size_t size) {
        const auto [image, rest] = decode({file, size});
        answer(image.width, image.height, image.pixels.data(), rest.data(), rest.size());
    });
}
