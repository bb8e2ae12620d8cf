#include "Game/Common/Login/SaveFileSynchronizer.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void SaveFileSynchronizer::Init() {
    Messages().RegisterMessage(MessageKey::SceneController_JumpScene, this, &SaveFileSynchronizer::OnJumpScene);
    Messages().RegisterMessage(MessageKey::GameSave_Stored, this, &SaveFileSynchronizer::OnStored);
}

void SaveFileSynchronizer::TryUploadSave(bool) {
    NotBuilt("SaveFileSynchronizer::TryUploadSave");
}

Task<> SaveFileSynchronizer::OpenProgressReplaceWindow(Callback onClose, bool) {
    NotBuilt("SaveFileSynchronizer::OpenProgressReplaceWindow");
    if (onClose) onClose();
    co_return;
}

}  // namespace Game
