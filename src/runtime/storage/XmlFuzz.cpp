#include "runtime/storage/Xml.h"

namespace {

std::size_t lettersBelow(const Xml& element)
{
    std::size_t letters = element.name().size() + element.text().size() + element.attribute("a").size();
    for (const Xml& child : element.children())
        letters += lettersBelow(child);
    return letters;
}

}

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    try {
        if (lettersBelow(Xml::parse({data, size})) > 3 * size) // a character can grow from 2 bytes to 3
            std::abort();
    } catch (const std::runtime_error&) {
    }
    return 0;
}
