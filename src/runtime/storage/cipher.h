// AES-256-GCM. The keys have 32 bytes, the nonces 12.
#pragma once

/// Returns the ciphertext, followed by the authentication tag. Never use a nonce twice with the same key.
std::string encrypt(std::string_view plain, std::string_view key, std::string_view nonce);
/// Reverses encrypt(). Throws std::runtime_error if the key is wrong or the data damaged.
std::string decrypt(std::string_view encrypted, std::string_view key, std::string_view nonce);
