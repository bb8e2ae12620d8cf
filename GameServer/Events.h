// When timed events take place.
#pragma once

#include <cstdint>
#include <optional>

#include "Game/Server/DataModels/InGameEvent.h"

namespace GameServer {

struct EventRun {
    Game::InGameEvent Event;
    Game::EventStatus Status = Game::EventStatus::INACTIVE;
};
std::optional<EventRun> FindEvent(int eventId, int64_t now);  // nothing for an id that no event has

}  // namespace GameServer
