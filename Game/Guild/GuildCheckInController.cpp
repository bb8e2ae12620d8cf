#include "Game/Guild/GuildCheckInController.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void GuildCheckInController::CheckRedPoint() {
    NotBuilt("GuildCheckInController::CheckRedPoint");
}

}  // namespace Game
