#include "runtime/storage/cipher.h"

#include <mbedtls/gcm.h>

namespace {

constexpr std::size_t tagSize = 16;

const unsigned char* raw(std::string_view bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

struct Context {
    explicit Context(std::string_view key)
    {
        mbedtls_gcm_init(&gcm);
        mbedtls_gcm_setkey(&gcm, MBEDTLS_CIPHER_ID_AES, raw(key), unsigned(8 * key.size()));
    }

    ~Context() { mbedtls_gcm_free(&gcm); }

    mbedtls_gcm_context gcm;
};

void check(bool worked)
{
    if (!worked)
        throw std::runtime_error("Wrong key or damaged data");
}

}

std::string encrypt(std::string_view plain, std::string_view key, std::string_view nonce)
{
    std::string encrypted(plain.size() + tagSize, '\0');
    auto* const bytes = reinterpret_cast<unsigned char*>(encrypted.data());
    Context context(key);
    check(mbedtls_gcm_crypt_and_tag(&context.gcm, MBEDTLS_GCM_ENCRYPT, plain.size(), raw(nonce), nonce.size(),
              nullptr, 0, raw(plain), bytes, tagSize, bytes + plain.size())
        == 0);
    return encrypted;
}

std::string decrypt(std::string_view encrypted, std::string_view key, std::string_view nonce)
{
    check(encrypted.size() >= tagSize);
    std::string plain(encrypted.size() - tagSize, '\0');
    Context context(key);
    check(mbedtls_gcm_auth_decrypt(&context.gcm, plain.size(), raw(nonce), nonce.size(), nullptr, 0,
              raw(encrypted) + plain.size(), tagSize, raw(encrypted),
              reinterpret_cast<unsigned char*>(plain.data()))
        == 0);
    return plain;
}
