// A clock that was wrong costs nothing and brings nothing that lasts.
//
// What ends at a time (all that is called "…EndTime") ends then, wherever the clock stands meanwhile. But nobody has it
// open for longer than when it was set: of a day that was bought no clock makes more than a day of play. When the
// server tells the time, whatever is left then is right.
//
// The rest tells when something was. The save notes when each session began and what time it was when it was last
// written. If the clock is found to be earlier, whatever the sessions from the future have written moves back with it.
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
void Note(const Profiles& save);    // the time, and ends that are new; before each store, which keeps what it notes
// The server has told the time, which until then was another. What the session found at its start stays.
void Follow(const Profiles& save, const Times& found, int64_t before, int64_t now);

}  // namespace SavedTimes
}  // namespace Game
