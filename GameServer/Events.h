// When timed events take place.
#pragma once

#include <cstdint>
#include <optional>

#include "Game/Server/DataModels/InGameEvent.h"

namespace GameServer {

// Of one run of an event; nothing for an id that no event has.
std::optional<Game::EventStatus> StatusOfEvent(int eventId, int64_t now);

}  // namespace GameServer
