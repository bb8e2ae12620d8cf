#include "Game/Server/ServerAddress.h"

#include "Game/Common/Utilities/Settings.h"

namespace Game {

std::string ServerAddress() {
    return Settings::Get("GameServer", Settings::Get("LocalGameServer"));
}

std::string ReachableAddress(std::string place) {
    if (place.starts_with("/")) return ServerAddress() + place;
    // Older profiles hold the address by which the picture's owner reached the server.
    const size_t picture = place.starts_with("http://127.0.0.1:") ? place.find("/picture/") : std::string::npos;
    return picture == std::string::npos ? place : ServerAddress() + place.substr(picture);
}

}  // namespace Game
