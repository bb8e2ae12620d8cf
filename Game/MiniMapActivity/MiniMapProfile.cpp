#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

REGISTER_CLASS(MiniMapProfile);

}  // namespace Game
