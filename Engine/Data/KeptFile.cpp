/*
 * Stores a text twice behind a line with its SHA-256 and reads back the first of the two whose
 * checksum holds, so that damage to one leaves the other.
 */
#include "Engine/Data/KeptFile.h"

#include "Engine/Data/Digest.h"
#include "Engine/Data/Files.h"

namespace Engine {

static constexpr std::string_view Mark = "checksum ";
static constexpr size_t DigestSize = 64;

std::string WithChecksum(std::string_view text) {
    return std::string(Mark) + Sha256(text) + "\n" + std::string(text);
}

std::optional<std::string> CheckedText(std::string bytes) {
    if (!bytes.starts_with(Mark)) return bytes;
    // Mark, digest and line break take 9 + 64 + 1 = 74 bytes; exactly 74 is an empty text.
    if (bytes.size() <= Mark.size() + DigestSize) return std::nullopt;
    std::string text = bytes.substr(Mark.size() + DigestSize + 1);
    if (bytes.compare(Mark.size(), DigestSize, Sha256(text)) != 0) return std::nullopt;
    return text;
}

bool WriteKeptFile(const std::string& path, std::string_view text) {
    std::string bytes = WithChecksum(text);
    return WriteFile(path, bytes) && WriteFile(path + ".copy", bytes);
}

std::optional<std::string> ReadKeptFile(const std::string& path) {
    std::optional<std::string> unproven;
    for (const std::string& file : {path, path + ".copy"}) {
        std::optional<std::string> bytes = ReadFile(file);
        if (!bytes) continue;
        if (bytes->starts_with(Mark)) {
            if (auto text = CheckedText(std::move(*bytes))) return text;
        } else if (!unproven) {
            // The first text without a mark only waits here: a copy that proves its checksum still
            // wins.
            unproven = std::move(bytes);
        }
    }
    return unproven;
}

}  // namespace Engine
