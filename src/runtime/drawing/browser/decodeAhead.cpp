#include "runtime/drawing/decodeAhead.h"

#include <emscripten/em_js.h>

/// Receives the size of the image, which is 0 if the file couldn't be decoded, and the number of further bytes.
using Answer = void (*)(int width, int height, std::size_t rest);
using Failure = void (*)();

// clang-format off
EM_JS_DEPS(decoder, "$callUserCallback,$getWasmTableEntry");

// The answers come in the order of the files.
EM_JS(void, startDecoder, (Answer answer, Failure fail), {
    const decoder = new Worker("decoder.js");
    decoder.onmessage = ({data}) => {
        startDecoder.answer = data;
        callUserCallback(() => getWasmTableEntry(answer)(data.width, data.height, data.rest.length));
    };
    decoder.onerror = () => callUserCallback(getWasmTableEntry(fail)); // the page may forbid workers
    startDecoder.decoder = decoder;
});

EM_JS(void, sendToDecoder, (const char* file, std::size_t size), {
    const bytes = HEAPU8.slice(file, file + size);
    startDecoder.decoder.postMessage(bytes, [bytes.buffer]);
});

EM_JS(void, copyAnswer, (std::uint8_t* pixels, char* rest), {
    HEAPU8.set(startDecoder.answer.pixels, pixels);
    HEAPU8.set(startDecoder.answer.rest, rest);
    startDecoder.answer = null;
});
// clang-format on

namespace {

struct Request {
    std::shared_ptr<const std::string> file;
    Callback<const FileReader&> done;
};

std::deque<Request> requests;
enum class Decoder { unused, running, broken } decoder;

std::map<const char*, DecodedFile> decoded; // by the address of the file

void receive(int width, int height, std::size_t rest)
{
    const auto [file, done] = std::move(requests.front());
    requests.pop_front();
    const char* address = file->data();
    // Frees the result if no job takes it.
    const std::shared_ptr<void> entry(nullptr, [address](void*) { decoded.erase(address); });
    if (width > 0) {
        DecodedFile& result = decoded[address] = {Bitmap(width, height), std::string(rest, '\0')};
        copyAnswer(result.image.pixels.data(), result.rest.data());
        result.image.source = file;
    }
    done([file, entry] { return file; });
}

void stop()
{
    decoder = Decoder::broken;
    for (const auto& [file, done] : std::exchange(requests, {}))
        done([file] { return file; });
}

}

void decodeAhead(const FileReader& read, const Callback<const FileReader&>& done)
{
    if (decoder == Decoder::unused) {
        decoder = Decoder::running;
        startDecoder(receive, stop);
    }
    std::shared_ptr<const std::string> file;
    try {
        file = read();
    } catch (const std::runtime_error&) {
        // The job will report it.
    }
    if (!file || decoder == Decoder::broken)
        return done(read);
    sendToDecoder(file->data(), file->size());
    requests.push_back({std::move(file), done});
}

std::optional<DecodedFile> takeDecoded(std::string_view file)
{
    const auto found = decoded.extract(file.data());
    return found ? std::optional(std::move(found.mapped())) : std::nullopt;
}
