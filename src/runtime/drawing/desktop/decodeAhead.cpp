#include "runtime/drawing/decodeAhead.h"

#include "runtime/drawing/GlTexture.h"

void decodeAhead(const FileReader& read, const Callback<const FileReader&>& done)
{
    done(read);
}

std::optional<DecodedFile> takeDecoded(std::string_view)
{
    return {};
}

std::unique_ptr<GlTexture> takeTexture(const Bitmap&)
{
    return nullptr;
}
