// Digests of bytes as lower-case hexadecimal digits, random bytes, and texts packed as raw DEFLATE. MD5 only recognises
// equal saves and files whose lists name it; where someone could gain by forging, use SHA-256.
#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

std::string Md5(std::string_view bytes);
std::string Sha256(std::string_view bytes);

// For content that comes in pieces or is too large for the memory.
class Digest {
public:
    enum class Kind { Md5, Sha256 };
    explicit Digest(Kind kind);
    ~Digest();
    void Add(std::string_view bytes);
    std::string Finish();  // the digest so far; starts anew

    static std::optional<std::string> OfFile(const std::string& path, Kind kind);  // nothing when it cannot be read

private:
    struct State;
    std::unique_ptr<State> _state;
};

std::string RandomBytes(size_t count);  // good enough for keys
std::string ToHex(std::string_view bytes);

std::string Deflate(std::string_view bytes);
// Nothing when the bytes are damaged or would grow beyond the limit.
std::optional<std::string> Inflate(std::string_view packed, size_t limit = 64 << 20);

}  // namespace Engine
