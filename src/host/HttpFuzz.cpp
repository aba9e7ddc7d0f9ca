#include "host/Http.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    std::string arrived(reinterpret_cast<const char*>(bytes), size);
    bool expectsContinue = false;
    try {
        while (host::takeRequest(arrived, expectsContinue)) { }
    } catch (const std::invalid_argument&) {
    }
    return 0;
}
