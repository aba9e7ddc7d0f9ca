#include "runtime/storage/zip.h"

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    constexpr std::size_t most = 1 << 20;
    try {
        std::size_t sum = 0;
        for (const ZipEntry& entry : readZip({data, size}, most))
            sum += entry.bytes.size();
        if (sum > most)
            std::abort();
    } catch (const std::runtime_error&) {
    }
    return 0;
}
