// Ed25519 signatures: who holds the private key vouches for a text, and everybody who knows the public key can tell.
// Keys and signatures are lower-case hexadecimal digits.
#pragma once

#include <string>
#include <string_view>

namespace Engine::Signature {

std::string NewPrivateKey();
std::string PublicKeyOf(const std::string& privateKey);  // throws when it is no key
std::string Sign(std::string_view text, const std::string& privateKey);
bool IsValid(std::string_view text, const std::string& signature, const std::string& publicKey);

}  // namespace Engine::Signature
