// Fuzzes the asset index files and the image cache format.
#include "game/assets/index/AssetIndexManager.h"
#include "game/assets/loading/LoadUtils.h"

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    const std::string_view bytes(data, size);
    const auto index = make<AssetIndexManager>();
    index->parseServerIndex(bytes);
    index->parseLocalIndex(bytes);
    try {
        LoadUtils::extractSerializedFormat(
            std::string(LoadUtils::SERIALIZED_FORMAT_PREFIX) + std::string(bytes));
    } catch (const std::runtime_error&) { // invalid input was rejected
    }
    Object::sweep();
    return 0;
}
