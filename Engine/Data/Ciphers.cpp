/*
 * Makes digests, random bytes, password keys, sealed text and signatures with OpenSSL. A Digest is
 * started by its constructor, fed by Add and read by Finish, which starts it again for the next
 * text; the other functions keep nothing between calls. Setting up a digest, drawing random bytes,
 * deriving a key and signing throw when they fail, while Crypt and IsSigned answer false. Unique
 * pointers free most of the library's objects on each way out.
 */
#include "Engine/Data/Ciphers.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

#include "Engine/Data/Digest.h"

namespace Engine {
namespace {

using PublicOrPrivate = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Context = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

// Only a cast, since OpenSSL takes unsigned bytes: nothing is copied, and the text must outlive
// the pointer.
const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// A raw Ed25519 private key is 32 bytes. Another length gives no key and throws, so callers
// needn't test the result.
PublicOrPrivate ReadPrivateKey(const std::string& bytes) {
    PublicOrPrivate key(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, Bytes(bytes), bytes.size()),
                        EVP_PKEY_free);
    if (!key) throw std::invalid_argument("this is no private key");
    return key;
}

}  // namespace

struct Digest::State {
    EVP_MD_CTX* Context = EVP_MD_CTX_new();
    // Kept because Finish needs it to start the next digest.
    const EVP_MD* Method = nullptr;
    ~State() { EVP_MD_CTX_free(Context); }
};

Digest::Digest(Kind kind) : _state(std::make_unique<State>()) {
    _state->Method = kind == Kind::Md5 ? EVP_md5() : EVP_sha256();
    if (EVP_DigestInit_ex(_state->Context, _state->Method, nullptr) != 1)
        throw std::runtime_error("this device offers no such digest");
}
// Defined here because the unique pointer can only delete State where it is complete.
Digest::~Digest() = default;

void Digest::Add(std::string_view bytes) {
    EVP_DigestUpdate(_state->Context, bytes.data(), bytes.size());
}
std::string Digest::Finish() {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_DigestFinal_ex(_state->Context, bytes, &length);
    // Starts afresh, so bytes added later belong to a new digest and not to the finished one.
    EVP_DigestInit_ex(_state->Context, _state->Method, nullptr);
    return ToHex({reinterpret_cast<const char*>(bytes), length});
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    // Anything but 1 throws, so the zeros put in above are never handed out as random bytes.
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(count)) != 1)
        throw std::runtime_error("this device gives no random numbers");
    return bytes;
}

// The same password, salt, rounds and size give the same key, so the last three must be known
// again to derive it later.
std::string Ciphers::KeyFromPassword(std::string_view password, std::string_view salt, int rounds, size_t size) {
    std::string key(size, '\0');
    if (PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt),
                          static_cast<int>(salt.size()), rounds, EVP_sha256(), static_cast<int>(size),
                          reinterpret_cast<unsigned char*>(key.data())) != 1)
        throw std::runtime_error("no key can be made from the password");
    return key;
}

// No sizes are passed for key and nonce, so they must hold 32 and 12 bytes. GCM doesn't pad: to
// needs as much room as from, and seal needs SealSize bytes.
bool Ciphers::Crypt(bool encrypt, std::string_view key, std::string_view nonce, std::string_view head,
                    std::string_view from, char* to, char* seal) {
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    unsigned char rest[16];
    auto* out = reinterpret_cast<unsigned char*>(to);
    // The order matters: the head goes in before the text, with no output. Decrypting needs the
    // seal set before the final step, which checks it; encrypting can fetch it only afterwards.
    // Decrypted text is in place before that check, so on false the caller must discard it.
    return EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce), encrypt) == 1 &&
           EVP_CipherUpdate(context.get(), nullptr, &length, Bytes(head), static_cast<int>(head.size())) == 1 &&
           EVP_CipherUpdate(context.get(), out, &length, Bytes(from), static_cast<int>(from.size())) == 1 &&
           (encrypt || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, SealSize, seal) == 1) &&
           EVP_CipherFinal_ex(context.get(), rest, &length) == 1 &&
           (!encrypt || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, SealSize, seal) == 1);
}

bool Ciphers::AreEqual(std::string_view one, std::string_view other) {
    // Sizes come first because CRYPTO_memcmp reads the same count from both sides.
    return one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}

std::string Ciphers::PublicKeyOf(const std::string& privateKey) {
    unsigned char bytes[32];
    size_t size = sizeof(bytes);
    EVP_PKEY_get_raw_public_key(ReadPrivateKey(privateKey).get(), bytes, &size);
    return {reinterpret_cast<char*>(bytes), size};
}

std::string Ciphers::Sign(std::string_view text, const std::string& privateKey) {
    PublicOrPrivate key = ReadPrivateKey(privateKey);
    Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    unsigned char bytes[64];
    size_t size = sizeof(bytes);
    // Ed25519 does its own hashing, so no digest is named and the text goes in whole, in one call.
    // The signature takes 64 bytes.
    if (EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
        EVP_DigestSign(context.get(), bytes, &size, Bytes(text), text.size()) != 1)
        throw std::runtime_error("the text can't be signed");
    return {reinterpret_cast<char*>(bytes), size};
}

bool Ciphers::IsSigned(std::string_view text, const std::string& signature, const std::string& publicKey) {
    PublicOrPrivate key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, Bytes(publicKey), publicKey.size()),
                        EVP_PKEY_free);
    Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // Bytes that make no public key give false here, where a bad private key throws. Only 1 counts
    // as signed, as OpenSSL may also answer with 0 or a negative number.
    return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), Bytes(signature), signature.size(), Bytes(text), text.size()) == 1;
}

}  // namespace Engine
