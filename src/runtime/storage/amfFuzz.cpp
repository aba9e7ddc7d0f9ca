#include "runtime/storage/amf.h"

/// Checks that everything readable survives a round trip.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    try {
        const std::string once = writeAmf(readAmf({data, size}));
        if (writeAmf(readAmf(once)) != once)
            std::abort();
    } catch (const std::runtime_error&) {
    }
    return 0;
}
