/*
 * Turns the level's separate pause and running messages into one callback that gets a flag, with
 * both registrations bound to the owner's life.
 */
#include "Game/Common/Message/LevelPause.h"

#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"

namespace Game {

void OnLevelPause(LifeId owner, std::function<void(bool stands)> tell) {
    Messages().RegisterMessage(MessageKey::LevelManager_GamePause, owner, [tell] { tell(true); });
    Messages().RegisterMessage(MessageKey::LevelManager_GameRunning, owner, [tell] { tell(false); });
}

}  // namespace Game
