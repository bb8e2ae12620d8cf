#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"

namespace Game {

REGISTER_CLASS(ReturnTaskProfile);

}  // namespace Game
