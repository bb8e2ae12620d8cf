// The music of a level: its own, or one of the restaurant's, another one than last time.
#pragma once

namespace Game {

void CheckPlayBgm(int restaurantId);

}  // namespace Game
