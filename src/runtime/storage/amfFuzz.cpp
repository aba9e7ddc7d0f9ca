#include "runtime/storage/amf.h"

/// What can be read can be written, and reads back as the same.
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
