// Writes the save when the frame ends, with everything that has changed by then. What the player pays, gets and has
// claimed in one frame thus reaches the disk together or not at all, in whatever order the features do it. Between two
// of such changes there must be no wait.
#pragma once

namespace Game {

void StoreAtFrameEnd();

}  // namespace Game
