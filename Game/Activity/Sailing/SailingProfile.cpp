#include "Game/Activity/Sailing/SailingProfile.h"

namespace Game {

REGISTER_CLASS(SailingProfile);

}  // namespace Game
