/*
 * Translates between the hexadecimal text that callers hold and the raw bytes that Ciphers works
 * with, keeping no state between calls. A malformed private key throws, while a malformed public
 * key or signature just makes the check fail.
 */
#include "Engine/Data/Signature.h"

#include <stdexcept>

#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Digest.h"

namespace Engine {
namespace {

constexpr size_t KeyBytes = 32, SignatureBytes = 64;

// Empty when the text isn't made of that many bytes.
std::string FromHex(std::string_view digits, size_t count) {
    std::string bytes;
    // Checked before the loop, as stoi would throw on "g1" and read "1g" as 1. Capitals are
    // refused too.
    if (digits.size() != count * 2 || digits.find_first_not_of("0123456789abcdef") != std::string_view::npos) return "";
    for (size_t i = 0; i < digits.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
    return bytes;
}

std::string ReadPrivateKey(const std::string& digits) {
    std::string bytes = FromHex(digits, KeyBytes);
    if (bytes.empty()) throw std::invalid_argument("a private key has 64 hexadecimal digits");
    return bytes;
}

}  // namespace

std::string Signature::NewPrivateKey() {
    return ToHex(RandomBytes(KeyBytes));
}

std::string Signature::PublicKeyOf(const std::string& privateKey) {
    return ToHex(Ciphers::PublicKeyOf(ReadPrivateKey(privateKey)));
}

std::string Signature::Sign(std::string_view text, const std::string& privateKey) {
    return ToHex(Ciphers::Sign(text, ReadPrivateKey(privateKey)));
}

bool Signature::IsValid(std::string_view text, const std::string& signature, const std::string& publicKey) {
    std::string key = FromHex(publicKey, KeyBytes), bytes = FromHex(signature, SignatureBytes);
    // FromHex turns malformed text into an empty string, so the cipher gets exactly 32 bytes of
    // key and 64 of signature.
    return !key.empty() && !bytes.empty() && Ciphers::IsSigned(text, bytes, key);
}

}  // namespace Engine
