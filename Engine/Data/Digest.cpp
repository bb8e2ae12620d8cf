/*
 * Turns bytes into digests, hexadecimal text and raw DEFLATE streams. The digest functions create
 * a Digest, feed it with Add and take the result from Finish; OfFile does so in pieces, so the
 * memory it needs doesn't grow with the file. Deflate and Inflate share RunStream and have to use
 * the same RawStream setting to understand each other.
 */
#include "Engine/Data/Digest.h"

#include <zlib.h>

#include <cstdio>
#include <stdexcept>

namespace Engine {

std::optional<std::string> Digest::OfFile(const std::string& path, Kind kind) {
    std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
    if (!file) return std::nullopt;
    Digest digest(kind);
    char buffer[65536];
    while (size_t got = std::fread(buffer, 1, sizeof(buffer), file.get())) digest.Add({buffer, got});
    // fread answers 0 after an error too, and the digest of half a file must not pass for that of
    // the whole.
    return std::ferror(file.get()) ? std::nullopt : std::optional(digest.Finish());
}

std::string Md5(std::string_view bytes) {
    Digest digest(Digest::Kind::Md5);
    digest.Add(bytes);
    return digest.Finish();
}
std::string Sha256(std::string_view bytes) {
    Digest digest(Digest::Kind::Sha256);
    digest.Add(bytes);
    return digest.Finish();
}

std::string ToHex(std::string_view bytes) {
    std::string hex;
    hex.reserve(bytes.size() * 2);
    for (char c : bytes) {
        // char may be signed; without the cast, byte 0xAF would give a negative index.
        hex += "0123456789abcdef"[static_cast<unsigned char>(c) >> 4];
        hex += "0123456789abcdef"[c & 15];
    }
    return hex;
}

namespace {

constexpr int RawStream = -15;  // without header and checksum

// The input is handed over whole, hence Z_FINISH from the first call. The limit is checked between
// buffers, so out can grow beyond it by up to one buffer, and Inflate compares the size again.
template <class Step>
int RunStream(z_stream& stream, std::string_view bytes, std::string& out, size_t limit, Step step) {
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    char buffer[65536];
    int result = Z_OK;
    while (result == Z_OK && out.size() <= limit) {
        stream.next_out = reinterpret_cast<Bytef*>(buffer);
        stream.avail_out = sizeof(buffer);
        result = step(&stream, Z_FINISH);
        // With room left over, the same code means that the input ended too early, and the loop
        // stops with it.
        if (result == Z_BUF_ERROR && stream.avail_out == 0) result = Z_OK;  // it only wants more room
        out.append(buffer, sizeof(buffer) - stream.avail_out);
    }
    return result;
}

}  // namespace

std::string Deflate(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, RawStream, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("there is no memory left to pack a text");
    std::string packed;
    RunStream(stream, bytes, packed, SIZE_MAX, deflate);
    deflateEnd(&stream);
    return packed;
}

std::optional<std::string> Inflate(std::string_view packed, size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, RawStream) != Z_OK) return std::nullopt;
    std::string bytes;
    int result = RunStream(stream, packed, bytes, limit, inflate);
    inflateEnd(&stream);
    if (result != Z_STREAM_END || bytes.size() > limit) return std::nullopt;
    return bytes;
}

}  // namespace Engine
