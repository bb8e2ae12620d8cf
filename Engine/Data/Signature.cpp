#include "Engine/Data/Signature.h"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

#include "Engine/Data/Digest.h"

namespace Engine {
namespace {

constexpr size_t KeyBytes = 32, SignatureBytes = 64;

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Context = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// Empty when the text isn't made of that many bytes.
std::string FromHex(std::string_view digits, size_t count) {
    std::string bytes;
    if (digits.size() != count * 2 || digits.find_first_not_of("0123456789abcdef") != std::string_view::npos) return "";
    for (size_t i = 0; i < digits.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
    return bytes;
}

Key ReadPrivateKey(const std::string& digits) {
    std::string bytes = FromHex(digits, KeyBytes);
    Key key(
        bytes.empty() ? nullptr : EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, Bytes(bytes), bytes.size()),
        EVP_PKEY_free);
    if (!key) throw std::invalid_argument("a private key has 64 hexadecimal digits");
    return key;
}

}  // namespace

std::string Signature::NewPrivateKey() {
    return ToHex(RandomBytes(KeyBytes));
}

std::string Signature::PublicKeyOf(const std::string& privateKey) {
    unsigned char bytes[KeyBytes];
    size_t size = sizeof(bytes);
    EVP_PKEY_get_raw_public_key(ReadPrivateKey(privateKey).get(), bytes, &size);
    return ToHex({reinterpret_cast<char*>(bytes), size});
}

std::string Signature::Sign(std::string_view text, const std::string& privateKey) {
    Key key = ReadPrivateKey(privateKey);
    Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    unsigned char bytes[SignatureBytes];
    size_t size = sizeof(bytes);
    if (EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
        EVP_DigestSign(context.get(), bytes, &size, Bytes(text), text.size()) != 1)
        throw std::runtime_error("the text can't be signed");
    return ToHex({reinterpret_cast<char*>(bytes), size});
}

bool Signature::IsValid(std::string_view text, const std::string& signature, const std::string& publicKey) {
    std::string keyBytes = FromHex(publicKey, KeyBytes), bytes = FromHex(signature, SignatureBytes);
    if (keyBytes.empty() || bytes.empty()) return false;
    Key key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, Bytes(keyBytes), keyBytes.size()), EVP_PKEY_free);
    Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), Bytes(bytes), bytes.size(), Bytes(text), text.size()) == 1;
}

}  // namespace Engine
