// Who is logged in to the account service. Empty before the first login; a new login replaces it.
#pragma once

#include <string>

#include "Game/Common/Utilities/Singleton.h"

namespace Game {

struct BackendSession : Singleton<BackendSession> {
    std::string PlayerId;
    std::string Ticket;                // proves it to both servers; never logged or saved
    std::string EntityId, EntityType;  // whose files are meant
};

}  // namespace Game
