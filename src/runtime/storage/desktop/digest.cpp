#include "runtime/storage/digest.h"

#include <openssl/evp.h>

std::string md5(std::string_view bytes)
{
    std::string digest(16, '\0');
    auto* const data = reinterpret_cast<unsigned char*>(digest.data());
    if (!EVP_Digest(bytes.data(), bytes.size(), data, nullptr, EVP_md5(), nullptr))
        throw std::runtime_error("MD5 is not available");
    return hexadecimal(digest);
}

std::string base64(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
        reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()));
    text.resize(std::size_t(length));
    return text;
}
