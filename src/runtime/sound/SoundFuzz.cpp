#include "runtime/sound/desktop/SoundData.h"

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    try {
        const Sound sound = readMp3({data, size});
        if (sound->samples.size() % std::size_t(sound->channels) != 0)
            std::abort();
    } catch (const std::runtime_error&) {
    }
    return 0;
}
