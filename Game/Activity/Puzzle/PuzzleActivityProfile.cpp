#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"

namespace Game {

REGISTER_CLASS(PuzzleActivityProfile);

}  // namespace Game
