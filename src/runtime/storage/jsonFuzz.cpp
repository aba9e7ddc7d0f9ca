#include "runtime/storage/json.h"

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    try {
        const std::string once = jsonText(parseJson({data, size}));
        if (jsonText(parseJson(once)) != once)
            std::abort();
    } catch (const std::runtime_error&) {
    }
    return 0;
}
