#include "runtime/storage/Xml.h"

namespace {

std::size_t contentSize(const Xml& element)
{
    std::size_t sum = element.name().size() + element.text().size() + element.attribute("a").size();
    for (const Xml& child : element.children())
        sum += contentSize(child);
    return sum;
}

}

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    try {
        if (contentSize(Xml::parse({data, size})) > 3 * size) // converting to UTF-8 can enlarge the text
            std::abort();
    } catch (const std::runtime_error&) {
    }
    return 0;
}
