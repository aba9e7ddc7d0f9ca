#include "runtime/drawing/decodeAhead.h"

void decodeAhead(const FileReader& read, const Callback<const FileReader&>& done)
{
    done(read);
}

std::optional<DecodedFile> takeDecoded(std::string_view)
{
    return {};
}
