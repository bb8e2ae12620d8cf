#include "Game/Guild/GuildGiftsController.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void GuildGiftsController::CheckRedPoint() {
    NotBuilt("GuildGiftsController::CheckRedPoint");
}

}  // namespace Game
