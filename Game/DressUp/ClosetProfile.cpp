#include "Game/DressUp/ClosetProfile.h"

namespace Game {

REGISTER_CLASS(ClosetProfile);

}  // namespace Game
