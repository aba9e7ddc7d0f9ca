#include "runtime/storage/cipher.h"

#include <openssl/evp.h>

namespace {

constexpr std::size_t tagSize = 16;

struct Free {
    void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
};

using Context = std::unique_ptr<EVP_CIPHER_CTX, Free>;

unsigned char* raw(std::string& bytes)
{
    return reinterpret_cast<unsigned char*>(bytes.data());
}

const unsigned char* raw(std::string_view bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

void check(int result)
{
    if (result <= 0)
        throw std::runtime_error("Wrong key or damaged data");
}

}

std::string encrypt(std::string_view plain, std::string_view key, std::string_view nonce)
{
    std::string cipher(plain.size(), '\0');
    std::string tag(tagSize, '\0');
    const Context context(EVP_CIPHER_CTX_new());
    int length = 0;
    check(EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, raw(key), raw(nonce)));
    check(EVP_EncryptUpdate(context.get(), raw(cipher), &length, raw(plain), int(plain.size())));
    check(EVP_EncryptFinal_ex(context.get(), raw(cipher) + length, &length));
    check(EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag.data()));
    return cipher + tag;
}

std::string decrypt(std::string_view encrypted, std::string_view key, std::string_view nonce)
{
    check(encrypted.size() >= tagSize);
    const std::string_view cipher = encrypted.substr(0, encrypted.size() - tagSize);
    std::string tag(encrypted.substr(cipher.size()));
    std::string plain(cipher.size(), '\0');
    const Context context(EVP_CIPHER_CTX_new());
    int length = 0;
    check(EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, raw(key), raw(nonce)));
    check(EVP_DecryptUpdate(context.get(), raw(plain), &length, raw(cipher), int(cipher.size())));
    check(EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag.data()));
    check(EVP_DecryptFinal_ex(context.get(), raw(plain) + length, &length));
    return plain;
}
