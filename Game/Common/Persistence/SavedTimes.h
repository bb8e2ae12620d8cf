// A clock that was wrong once costs nothing. The save notes when each session began and what time it was when it was
// last written. If the clock is found to be earlier, it was ahead until then: whatever the sessions from the future
// have written into the save moves back with it, and what they found there stays.
//
// Or it is the earlier time that is wrong, as after an empty battery, and a clock that is right again jumps on. Then
// what the player still had (all that is called "…EndTime") gets back the time that it has lost.
//
// This concerns every date in a profile, and every whole number whose name ends in "Time": Unix seconds of game time.
#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <vector>

#include "Game/Engine.h"

namespace Game {

class PersistentScriptableObject;

namespace SavedTimes {

using Profiles = std::vector<std::shared_ptr<PersistentScriptableObject>>;
using Times = std::set<int64_t>;

int64_t Now();  // game time; the device's until the game has its own
// After a load, with the time that it is. Where the server has said that the clock is behind, game time goes on from
// it.
void Mend(const Profiles& save, int64_t now);
Times Ahead(const Profiles& save);  // all saved ones from now on
// The server has set the game's clock right while the game runs. What the session found at its start stays.
void Follow(const Profiles& save, const Times& found, int64_t before, int64_t now);

}  // namespace SavedTimes
}  // namespace Game
