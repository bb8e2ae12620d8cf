// The way back from a level that has ended or was left: to the town, or to the map of the event that the level belongs
// to. An event map remembers the level and opens its restaurant again.
#pragma once

namespace Game {

struct LevelInfo;

void ReturnFromLevel(const LevelInfo& level);  // jumps once

}  // namespace Game
