/*
 * Packs a message as two four-byte numbers, highest byte first, followed by the payload, and
 * unpacks it the same way.
 */
#include "Game/Server/RealTime/SessionMessages.h"

namespace Game {
namespace {

constexpr size_t HeadSize = 8;

void Add(std::string& bytes, int number) {
    // 102 becomes the bytes 00 00 00 66 in hex.
    for (int shift = 24; shift >= 0; shift -= 8)
        bytes += static_cast<char>(static_cast<uint32_t>(number) >> shift & 0xff);
}
int Take(std::string_view bytes) {
    uint32_t number = 0;
    // Without the unsigned cast a byte from 0x80 up could turn negative and overwrite the bits
    // already gathered.
    for (char byte : bytes) number = number << 8 | static_cast<unsigned char>(byte);
    return static_cast<int>(number);
}

}  // namespace

std::string SessionMessage::ToBytes() const {
    std::string bytes;
    Add(bytes, Sender);
    Add(bytes, Code);
    return bytes + Payload;
}

std::optional<SessionMessage> SessionMessage::Read(std::string_view bytes) {
    if (bytes.size() < HeadSize) return {};
    return SessionMessage{Take(bytes.substr(0, 4)), Take(bytes.substr(4, 4)), std::string(bytes.substr(HeadSize))};
}

}  // namespace Game
