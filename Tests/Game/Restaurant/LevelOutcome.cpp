/*
 * Ends a level for tests without playing it: each function sends the level manager's own message,
 * with the statistics first and the level second, to whoever listens.
 */
#include "Tests/Game/Restaurant/LevelOutcome.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"

namespace Game {

void TellWon(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level) {
    Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, statistics, level);
}
void TellLost(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level) {
    Messages().DispatchMessage(MessageKey::LevelManager_GameFailed, statistics, level);
}

}  // namespace Game
