// When timed events take place.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Game/Server/DataModels/InGameEvent.h"

namespace Engine {
class TextTree;
}

namespace GameServer {

struct Call;

// On the main thread, before anybody asks. A line that makes no sense is reported with the tree's errors and left out.
void ReadCalendar(const Engine::TextTree& calendar);

struct EventRun {
    Game::InGameEvent Event;
    Game::EventStatus Status = Game::EventStatus::INACTIVE;
    int Level = 0;  // from which a player meets it
};
std::optional<EventRun> FindEvent(int eventId, int64_t now);  // nothing for an id that no event has
std::optional<EventRun> FindRunningEvent(const std::string& name, int64_t now);
void NoteTakesPart(Call& call, int eventId, const std::string& player);  // his other devices hear of it

}  // namespace GameServer
