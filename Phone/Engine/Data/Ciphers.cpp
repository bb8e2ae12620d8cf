/*
 * Does the engine's cryptography with Nettle: digests, random bytes, keys from passwords, sealed
 * encryption and signatures. Keys, nonces and signatures travel as raw bytes in strings, while
 * Digest gives hexadecimal text. Nettle is told no length for many of them, so the caller has to
 * bring the right sizes.
 */
#include "Engine/Data/Ciphers.h"

#include <nettle/eddsa.h>
#include <nettle/gcm.h>
#include <nettle/md5.h>
#include <nettle/memops.h>
#include <nettle/pbkdf2.h>
#include <nettle/sha2.h>
#include <unistd.h>

#include <stdexcept>

#include "Engine/Data/Digest.h"

namespace Engine {
namespace {

const uint8_t* Bytes(std::string_view text) {
    return reinterpret_cast<const uint8_t*>(text.data());
}
uint8_t* Bytes(std::string& text) {
    return reinterpret_cast<uint8_t*>(text.data());
}

}  // namespace

// Both contexts are there, but only the one that IsMd5 names is fed and read.
struct Digest::State {
    bool IsMd5;
    md5_ctx Md5;
    sha256_ctx Sha256;
};

Digest::Digest(Kind kind) : _state(std::make_unique<State>()) {
    _state->IsMd5 = kind == Kind::Md5;
    md5_init(&_state->Md5);
    sha256_init(&_state->Sha256);
}
// It stands here because the unique_ptr can delete State only where the type is complete.
Digest::~Digest() = default;

void Digest::Add(std::string_view bytes) {
    if (_state->IsMd5)
        md5_update(&_state->Md5, bytes.size(), Bytes(bytes));
    else
        sha256_update(&_state->Sha256, bytes.size(), Bytes(bytes));
}
std::string Digest::Finish() {  // both start anew by themselves
    std::string digest(_state->IsMd5 ? MD5_DIGEST_SIZE : SHA256_DIGEST_SIZE, '\0');
    if (_state->IsMd5)
        md5_digest(&_state->Md5, digest.size(), Bytes(digest));
    else
        sha256_digest(&_state->Sha256, digest.size(), Bytes(digest));
    return ToHex(digest);
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    // getentropy gives at most 256 bytes at a time, so 600 are fetched as 256, 256 and 88.
    for (size_t at = 0; at < count; at += 256)
        if (getentropy(bytes.data() + at, std::min<size_t>(count - at, 256)) != 0)
            throw std::runtime_error("this device gives no random numbers");
    return bytes;
}

// The same password, salt, rounds and size give the same key again, so all but the password must
// be kept with what it locks.
std::string Ciphers::KeyFromPassword(std::string_view password, std::string_view salt, int rounds, size_t size) {
    std::string key(size, '\0');
    pbkdf2_hmac_sha256(password.size(), Bytes(password), static_cast<unsigned>(rounds), salt.size(), Bytes(salt), size,
                       Bytes(key));
    return key;
}

// AES-256 in GCM: the key has 32 bytes, the nonce 12, and no nonce may serve twice under one key.
// There must be room for from.size() bytes at "to" and for SealSize at "seal", which is written
// when encrypting and read when decrypting.
bool Ciphers::Crypt(bool encrypt, std::string_view key, std::string_view nonce, std::string_view head,
                    std::string_view from, char* to, char* seal) {
    gcm_aes256_ctx context;
    gcm_aes256_set_key(&context, Bytes(key));
    gcm_aes256_set_iv(&context, GCM_IV_SIZE, Bytes(nonce));
    // The head stays readable but is covered by the seal. Nettle wants it before the text, and the
    // digest last.
    gcm_aes256_update(&context, head.size(), Bytes(head));
    auto run = encrypt ? gcm_aes256_encrypt : gcm_aes256_decrypt;
    run(&context, from.size(), reinterpret_cast<uint8_t*>(to), Bytes(from));
    std::string made(SealSize, '\0');
    gcm_aes256_digest(&context, SealSize, Bytes(made));
    // By now the decrypted text is already written, so on false the caller must throw it away.
    if (!encrypt) return AreEqual(made, {seal, SealSize});
    made.copy(seal, SealSize);
    return true;
}

// The time taken doesn't tell where two texts differ; only a different length ends it early.
bool Ciphers::AreEqual(std::string_view one, std::string_view other) {
    return one.size() == other.size() && memeql_sec(one.data(), other.data(), one.size());
}

std::string Ciphers::PublicKeyOf(const std::string& privateKey) {
    std::string key(ED25519_KEY_SIZE, '\0');
    ed25519_sha512_public_key(Bytes(key), Bytes(std::string_view(privateKey)));
    return key;
}

std::string Ciphers::Sign(std::string_view text, const std::string& privateKey) {
    // Nettle signs with both keys, so the public one is worked out anew each time.
    std::string publicKey = PublicKeyOf(privateKey), signature(ED25519_SIGNATURE_SIZE, '\0');
    ed25519_sha512_sign(Bytes(publicKey), Bytes(std::string_view(privateKey)), text.size(), Bytes(text),
                        Bytes(signature));
    return signature;
}

// The signature must have 64 bytes and the key 32, since Nettle reads that many.
bool Ciphers::IsSigned(std::string_view text, const std::string& signature, const std::string& publicKey) {
    return ed25519_sha512_verify(Bytes(std::string_view(publicKey)), text.size(), Bytes(text),
                                 Bytes(std::string_view(signature))) != 0;
}

}  // namespace Engine
