// The ciphers themselves, which each platform takes from its own library. Everything here is raw bytes. Only the .cpp
// files of this folder include it.
#pragma once

#include <string>
#include <string_view>

namespace Engine::Ciphers {

constexpr size_t SealSize = 16;

// PBKDF2 with SHA-256: slow on purpose.
std::string KeyFromPassword(std::string_view password, std::string_view salt, int rounds, size_t size);
// AES-256-GCM, in either direction. The head is sealed along with the text. False when the seal doesn't fit.
bool Crypt(bool encrypt, std::string_view key, std::string_view nonce, std::string_view head, std::string_view from,
           char* to, char* seal);
// Takes the same time wherever they differ.
bool AreEqual(std::string_view one, std::string_view other);

// Ed25519
std::string PublicKeyOf(const std::string& privateKey);
std::string Sign(std::string_view text, const std::string& privateKey);
bool IsSigned(std::string_view text, const std::string& signature, const std::string& publicKey);

}  // namespace Engine::Ciphers
