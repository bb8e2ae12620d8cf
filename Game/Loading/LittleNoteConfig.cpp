#include "Game/Loading/LittleNoteConfig.h"

namespace Game {

REGISTER_CLASS(LittleNoteConfig);

}  // namespace Game
