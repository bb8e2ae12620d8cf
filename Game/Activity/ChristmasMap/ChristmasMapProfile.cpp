#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"

namespace Game {

REGISTER_CLASS(ChristmasMapProfile);

}  // namespace Game
