// What every request to the game server begins with.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

struct Request {
    RECORD(Request)
};

struct ClientRequest : Request {
    std::string UserId;  // whose data it is about
    std::string ClientVersion;
    std::string Platform;
    std::string Lang;         // of the device, such as "EN"
    std::string CountryCode;  // only where the operation asks for it

    ClientRequest();
    RECORD_FROM(ClientRequest, Request, UserId, ClientVersion, Platform, Lang, CountryCode)
};

}  // namespace Game
