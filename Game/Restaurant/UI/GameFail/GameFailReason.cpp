#include "Game/Restaurant/UI/GameFail/GameFailReason.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/Restaurant/Manager/LevelStatus.h"

namespace Game {

REGISTER_CLASS(GameFailReason);

void GameFailReason::OnCreate() {
    MessageManager::Instance().RegisterMessage<MessageKey::LevelManager_GameSettlementFail>(
        this, &GameFailReason::ShowGameFailReason);
}

void GameFailReason::ShowGameFailReason(LevelResult, const Callback& callback) {
    NotBuilt("GameFailReason::ShowGameFailReason");
    callback();
}

}  // namespace Game
